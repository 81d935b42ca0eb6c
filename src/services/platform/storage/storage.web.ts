import type { KvStorage } from "@/core/ports";
import { openBrowserTable } from "./browserTable";

/** Preferences and unsent messages. Values are kept as JSON, so a phone and a browser hold the same. */
export async function openStorage(database = "wb.db"): Promise<KvStorage> {
  const table = await openBrowserTable(database);
  return {
    async get<T>(namespace: string, key: string) {
      const text = await table.get([namespace, key]);
      return typeof text === "string" ? (JSON.parse(text) as T) : undefined;
    },
    set: (namespace, key, value) => table.put([namespace, key], JSON.stringify(value)),
    delete: (namespace, key) => table.delete([namespace, key]),
    async keys(namespace) {
      // Lists sort after texts, so this takes in every pair that begins with the namespace.
      const pairs = await table.keys(IDBKeyRange.bound([namespace], [namespace, []]));
      return pairs.map((pair) => (pair as [string, string])[1]);
    },
  };
}
