import { Listeners } from "../listeners";

/** Something that a part of the shell adds to its user interface. */
export type RegistryEntry = {
  /** Unique within its registry. */
  id: string;
  /** Lower ones come first; 0 when absent. */
  order?: number;
};

export type Registry<Entry extends RegistryEntry> = {
  /** Returns what takes the entry out again. Throws when the id is taken. */
  register(entry: Entry): () => void;
  get(id: string): Entry | undefined;
  /** In order; the same list until something changes. */
  readonly list: readonly Entry[];
  subscribe(listener: () => void): () => void;
};

export function createRegistry<Entry extends RegistryEntry>(name: string): Registry<Entry> {
  // A map keeps the order of registration, and sorting keeps it among equals.
  const entries = new Map<string, { entry: Entry }>();
  const listeners = new Listeners<void>();
  let list: readonly Entry[] = [];

  const changed = () => {
    list = [...entries.values()]
      .map(({ entry }) => entry)
      .sort((a, b) => (a.order ?? 0) - (b.order ?? 0));
    listeners.call();
  };

  return {
    register(entry) {
      const { id } = entry;
      if (entries.has(id)) throw new Error(`注册表 ${name}：id 重复 ${id}`);
      const registration = { entry };
      entries.set(id, registration);
      changed();
      return () => {
        if (entries.get(id) !== registration) return;
        entries.delete(id);
        changed();
      };
    },
    get: (id) => entries.get(id)?.entry,
    get list() {
      return list;
    },
    subscribe: (listener) => listeners.add(() => listener()),
  };
}

export type SlotEntry = RegistryEntry & { slot?: string };

/** The core doesn't know what else a shell keeps with an entry, such as a title or a component. */
type ShellEntry = RegistryEntry & Record<string, unknown>;

/** The registries that a desktop shell's parts fill. */
export function createAppRegistries() {
  return {
    routes: createRegistry<ShellEntry>("routes"),
    drawerTabs: createRegistry<ShellEntry>("drawerTabs"),
    settingsPanes: createRegistry<ShellEntry>("settingsPanes"),
    settingsSections: createRegistry<ShellEntry>("settingsSections"),
    commands: createRegistry<ShellEntry>("commands"),
    shortcuts: createRegistry<ShellEntry>("shortcuts"),
    slots: createRegistry<ShellEntry & SlotEntry>("slots"),
  };
}

/** What stands in one slot, in order. */
export function slotEntries<Entry extends SlotEntry>(
  registry: Registry<Entry>,
  slot: string,
): Entry[] {
  return registry.list.filter((entry) => entry.slot === slot);
}
