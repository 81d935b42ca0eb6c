import { openDatabaseAsync } from "expo-sqlite";
import { madeOnce } from "@/core/madeOnce";
import type { KvStorage } from "@/core/ports";

const CREATE_TABLE =
  "CREATE TABLE IF NOT EXISTS kv (ns TEXT NOT NULL, k TEXT NOT NULL, v TEXT NOT NULL, PRIMARY KEY (ns, k))";

/**
 * Opened only once, whatever fails later: `expo-sqlite` on Android gives out the same database a second
 * time, and closes it for everybody as soon as one of the two is collected as garbage.
 */
const openDatabase = madeOnce(() => openDatabaseAsync("wb.db"));

/** Preferences and unsent messages, in one table of the device's database. */
async function createSqliteStorage(): Promise<KvStorage> {
  const database = await openDatabase();
  await database.execAsync(CREATE_TABLE);
  return {
    async get<T>(namespace: string, key: string) {
      const row = await database.getFirstAsync<{ v: string }>(
        "SELECT v FROM kv WHERE ns = ? AND k = ?",
        [namespace, key],
      );
      return row ? (JSON.parse(row.v) as T) : undefined;
    },
    async set(namespace, key, value) {
      await database.runAsync("INSERT OR REPLACE INTO kv (ns, k, v) VALUES (?, ?, ?)", [
        namespace,
        key,
        JSON.stringify(value),
      ]);
    },
    async delete(namespace, key) {
      await database.runAsync("DELETE FROM kv WHERE ns = ? AND k = ?", [namespace, key]);
    },
    async keys(namespace) {
      const rows = await database.getAllAsync<{ k: string }>("SELECT k FROM kv WHERE ns = ?", [
        namespace,
      ]);
      return rows.map((row) => row.k);
    },
  };
}

/** The browser keeps the same in a database of its own: see `storage.web.ts`. */
export { createSqliteStorage as openStorage };
