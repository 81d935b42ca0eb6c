import { fieldsOf, isRecord, textOf } from "@/core/contract/outsideData";
import { type HarnessKind, HarnessKindValues } from "@/core/contract/values/runners";
import { type ReasoningEffort, ReasoningEffortValues } from "@/core/contract/values/sessions";
import type { KvStorage } from "@/core/ports";
import { SerialQueue } from "@/core/serialQueue";
import { CLOUD_HOST } from "./hosts";
import { chosen, oneOf } from "./storedRecord";

const SOURCES = ["gateway_issued", "user_api_key", "user_subscription"] as const;

/** What a user last chose for a new session. What was never chosen is absent. */
export type NewSessionPrefs = {
  /** `CLOUD_HOST`, `LOCAL_HOST` or a machine's id. */
  host?: string;
  /** Null is a choice too: no project. */
  projectId?: string | null;
  model?: { harness: HarnessKind; model?: string };
  effort?: ReasoningEffort;
  source?: { source: (typeof SOURCES)[number]; provider?: string; ref?: string };
};

/** A field that is set to undefined is removed. */
export type NewSessionPrefsPatch = {
  [Key in keyof NewSessionPrefs]?: NewSessionPrefs[Key] | undefined;
};

type UserId = string | null | undefined;

export type NewSessionPrefsStore = {
  /** No method rejects; what can't be read counts as never chosen. */
  read(userId: UserId): Promise<NewSessionPrefs>;
  write(userId: UserId, patch: NewSessionPrefsPatch): Promise<void>;
  set<Key extends keyof NewSessionPrefs>(
    userId: UserId,
    key: Key,
    value: NewSessionPrefs[Key] | undefined,
  ): Promise<void>;
  /** Tells of what was written for this user. */
  subscribe(userId: string, listener: (prefs: NewSessionPrefs) => void): () => void;
};

const NAMESPACE = "prefs";
export const NEW_SESSION_PREFS_KEY = "wb.newSession.prefs";
export const newSessionPrefsKey = (userId: string) => `${NEW_SESSION_PREFS_KEY}.${userId}`;
/** Early versions kept the host alone, in a form of its own. */
export const LEGACY_RUN_WHERE_KEY = "wb.newTask.runWhere";
export const legacyRunWhereKey = (userId: string) => `${LEGACY_RUN_WHERE_KEY}.${userId}`;

export function parseNewSessionPrefs(value: unknown): NewSessionPrefs {
  const stored = fieldsOf(value);
  const model = fieldsOf(stored.model);
  const harness = oneOf(HarnessKindValues, model.harness);
  const from = fieldsOf(stored.source);
  const source = oneOf(SOURCES, from.source);
  return chosen({
    host: textOf(stored.host),
    projectId: stored.projectId === null ? null : textOf(stored.projectId),
    model: harness && chosen({ harness, model: textOf(model.model) }),
    effort: oneOf(ReasoningEffortValues, stored.effort),
    source:
      source &&
      chosen({
        source,
        provider: source === "user_subscription" ? textOf(from.provider) : undefined,
        ref: source === "gateway_issued" ? undefined : textOf(from.ref),
      }),
  });
}

export function parseLegacyRunWhere(value: unknown): string | undefined {
  return isRecord(value) ? (textOf(value.exec_machine_id) ?? CLOUD_HOST) : undefined;
}

const stores = new WeakMap<KvStorage, NewSessionPrefsStore>();

/** One for each storage, so that all who write take turns. */
export function newSessionPrefsFor(storage: KvStorage): NewSessionPrefsStore {
  const store = stores.get(storage) ?? createNewSessionPrefs(storage);
  stores.set(storage, store);
  return store;
}

function createNewSessionPrefs(storage: KvStorage): NewSessionPrefsStore {
  const listeners = new Map<string, Set<(prefs: NewSessionPrefs) => void>>();
  /** One for each user, so that two choices in a row both count. */
  const queues = new Map<string, SerialQueue>();

  function inTurn<T>(userId: string, operation: () => Promise<T>): Promise<T> {
    let queue = queues.get(userId);
    if (!queue) {
      queue = new SerialQueue();
      queues.set(userId, queue);
    }
    return queue.run(operation);
  }

  const stored = (key: string) => storage.get(NAMESPACE, key).catch(() => undefined);

  async function store(userId: string, prefs: NewSessionPrefs): Promise<boolean> {
    try {
      await storage.set(NAMESPACE, newSessionPrefsKey(userId), prefs);
      return true;
    } catch {
      return false;
    }
  }

  async function load(userId: string): Promise<NewSessionPrefs> {
    const prefs = parseNewSessionPrefs(await stored(newSessionPrefsKey(userId)));
    if (prefs.host) return prefs;
    const host = parseLegacyRunWhere(await stored(legacyRunWhereKey(userId)));
    if (!host) return prefs;
    const migrated = { ...prefs, host };
    await store(userId, migrated);
    return migrated;
  }

  async function write(userId: UserId, patch: NewSessionPrefsPatch): Promise<void> {
    if (!userId || Object.keys(patch).length === 0) return;
    await inTurn(userId, async () => {
      const prefs = parseNewSessionPrefs({ ...(await load(userId)), ...patch });
      if (!(await store(userId, prefs))) return;
      for (const listener of [...(listeners.get(userId) ?? [])]) {
        try {
          listener(prefs);
        } catch {
          // A listener that throws must not keep the others from being called.
        }
      }
    });
  }

  return {
    read: async (userId) => (userId ? inTurn(userId, () => load(userId)) : {}),
    write,
    set: (userId, key, value) => write(userId, { [key]: value }),
    subscribe(userId, listener) {
      const mine = listeners.get(userId) ?? new Set();
      listeners.set(userId, mine.add(listener));
      return () => {
        mine.delete(listener);
      };
    },
  };
}
