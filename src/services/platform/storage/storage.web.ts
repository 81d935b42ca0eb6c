import type { KvStorage, OtherWindows } from "@/core/ports";
import { openBrowserTable } from "./browserTable";

/** Preferences and unsent messages. Values are kept as JSON, so a phone and a browser hold the same. */
export async function openStorage(database = "wb.db"): Promise<KvStorage> {
  const table = await openBrowserTable(database);
  const updates = new BroadcastChannel(database);
  const read = (text: unknown) => (typeof text === "string" ? JSON.parse(text) : undefined);
  return {
    get: async (namespace, key) => read(await table.get([namespace, key])),
    set: (namespace, key, value) => table.put([namespace, key], JSON.stringify(value)),
    async update(namespace, key, change) {
      // `stringify` gives undefined for undefined.
      await table.update([namespace, key], (text) => JSON.stringify(change(read(text))));
      updates.postMessage([namespace, key]);
    },
    delete: (namespace, key) => table.delete([namespace, key]),
    async keys(namespace) {
      // Lists sort after texts, so this takes in every pair that begins with the namespace.
      const pairs = await table.keys(IDBKeyRange.bound([namespace], [namespace, []]));
      return pairs.map((pair) => (pair as [string, string])[1]);
    },
    otherWindows: {
      onUpdate(listener) {
        const hear = ({ data: [namespace, key] }: MessageEvent) => listener(namespace, key);
        updates.addEventListener("message", hear);
        return () => updates.removeEventListener("message", hear);
      },
      ...holds,
    },
  };
}

const own = new Set<string>();

/** Each hold is one of the browser's locks, which are free again as soon as their window has gone. */
const holds: Pick<OtherWindows, "hold" | "held"> = {
  hold(name) {
    own.add(name);
    let letGo = () => {};
    const released = new Promise<void>((resolve) => {
      letGo = resolve;
    });
    void navigator.locks.request(name, () => released);
    return letGo;
  },
  async held() {
    const { held = [] } = await navigator.locks.query();
    return held.map(({ name = "" }) => name).filter((name) => !own.has(name));
  },
};
