import { openDatabaseAsync } from "expo-sqlite";
import { madeOnce } from "@/core/madeOnce";
import type { KvStorage } from "@/core/ports";
import { SerialQueue } from "@/core/serialQueue";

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
  /** One call at a time: a value that is deleted while `update` works on it would else come back. */
  const queue = new SerialQueue();
  const get = async (namespace: string, key: string) => {
    const row = await database.getFirstAsync<{ v: string }>(
      "SELECT v FROM kv WHERE ns = ? AND k = ?",
      [namespace, key],
    );
    return row ? JSON.parse(row.v) : undefined;
  };
  const put = async (namespace: string, key: string, value: unknown) => {
    const row = [namespace, key, JSON.stringify(value)];
    await database.runAsync("INSERT OR REPLACE INTO kv (ns, k, v) VALUES (?, ?, ?)", row);
  };
  const remove = async (namespace: string, key: string) => {
    await database.runAsync("DELETE FROM kv WHERE ns = ? AND k = ?", [namespace, key]);
  };
  const keys = async (namespace: string) => {
    const query = "SELECT k FROM kv WHERE ns = ?";
    const rows = await database.getAllAsync<{ k: string }>(query, [namespace]);
    return rows.map((row) => row.k);
  };
  return {
    get: (...place) => queue.run(() => get(...place)),
    set: (...entry) => queue.run(() => put(...entry)),
    update: (namespace, key, change) =>
      queue.run(async () => {
        const value = change(await get(namespace, key));
        await (value === undefined ? remove(namespace, key) : put(namespace, key, value));
      }),
    delete: (...place) => queue.run(() => remove(...place)),
    keys: (namespace) => queue.run(() => keys(namespace)),
  };
}

/** The browser keeps the same in a database of its own: see `storage.web.ts`. */
export { createSqliteStorage as openStorage };
