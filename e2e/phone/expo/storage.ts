import type { Database } from "node-sqlite3-wasm";
import type { NativeModules, NativeSide } from "../nativeSide";

const THIS_DEVICE_ONLY = 1;

type Rule = { keychainAccessible?: number };
type Value = string | number | null;

/** The database is SQLite itself; it and the secrets outlive the app, like the phone's. */
export function storage({ device, work, fault }: NativeSide): NativeModules {
  const open = new Set<string>();

  class NativeDatabase {
    private readonly database: Database;
    constructor(path: string) {
      // Both are the same one there, which closes as soon as either is collected as garbage.
      if (device.system === "android" && open.has(path)) fault(`${path} is opened a second time`);
      open.add(path);
      this.database = device.database(path);
    }
    async initAsync() {}
    execAsync(sql: string) {
      return work(async () => this.database.exec(sql));
    }
    async prepareAsync(statement: NativeStatement, sql: string) {
      statement.read = (values) => this.database.all(sql, values);
    }
  }

  class NativeStatement {
    read: (values: Value[]) => object[] = () => [];
    private columns: string[] = [];
    private rows: unknown[][] = [];

    runAsync(_database: NativeDatabase, values: Record<string, Value>) {
      return work(async () => {
        const found = this.read(Object.values(values));
        this.columns = Object.keys(found[0] ?? {});
        this.rows = found.map(Object.values);
        return { lastInsertRowId: 0, changes: 0, firstRowValues: this.rows.shift() ?? [] };
      });
    }
    async stepAsync() {
      return this.rows.shift();
    }
    async getAllAsync() {
      return this.rows.splice(0);
    }
    async getColumnNamesAsync() {
      return this.columns;
    }
    async finalizeAsync() {}
    async resetAsync() {}
  }

  return {
    ExpoSQLite: {
      defaultDatabaseDirectory: "/databases",
      bundledExtensions: {},
      ensureDatabasePathExistsAsync: async () => {},
      NativeDatabase,
      NativeStatement,
    },
    ExpoSecureStore: {
      async getValueWithKeyAsync(key: string) {
        const refusals = device.refusedSecrets.get(key) ?? 0;
        device.refusedSecrets.set(key, refusals - 1);
        if (refusals > 0) throw new Error(`Could not decrypt the value for key '${key}'`);
        return device.secrets.get(key) ?? null;
      },
      AFTER_FIRST_UNLOCK: 0,
      AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY: THIS_DEVICE_ONLY,
      async setValueWithKeyAsync(value: string, key: string, rule: Rule) {
        // An iPhone's entry keeps its first rule.
        if (!device.secrets.has(key) && rule.keychainAccessible !== THIS_DEVICE_ONLY) {
          device.movingSecrets.add(key);
        }
        device.secrets.set(key, value);
        device.refusedSecrets.delete(key);
      },
      deleteValueWithKeyAsync: async (key: string) => {
        device.secrets.delete(key);
        device.movingSecrets.delete(key);
      },
    },
  };
}
