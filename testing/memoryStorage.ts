/*
 * Backs the storage port with one Map, from a row text built of namespace and key to the value's
 * JSON text.
 */
import type { KvStorage } from "@/core/ports";

/** A key-value store that keeps JSON texts, as the real ones do, so that nothing is shared by reference. */
export function createMemoryStorage(): KvStorage {
  const rows = new Map<string, string>();
  // A JSON array keeps the parts distinct, where plain joining would give ("a", "bc") and ("ab",
  // "c") one row, and `keys` can parse it back.
  const rowKey = (namespace: string, key: string) => JSON.stringify([namespace, key]);
  const read = (row: string) => {
    const text = rows.get(row);
    return text === undefined ? undefined : JSON.parse(text);
  };
  return {
    get: async (namespace, key) => read(rowKey(namespace, key)),
    async set(namespace, key, value) {
      rows.set(rowKey(namespace, key), JSON.stringify(value));
    },
    async update(namespace, key, change) {
      const row = rowKey(namespace, key);
      // No await separates this read from the write, so overlapping updates cannot lose changes.
      const value = change(read(row));
      if (value === undefined) rows.delete(row);
      else rows.set(row, JSON.stringify(value));
    },
    async delete(namespace, key) {
      rows.delete(rowKey(namespace, key));
    },
    async keys(namespace) {
      return [...rows.keys()]
        .map((row) => JSON.parse(row) as [string, string])
        .filter(([owner]) => owner === namespace)
        .map(([, key]) => key);
    },
  };
}
