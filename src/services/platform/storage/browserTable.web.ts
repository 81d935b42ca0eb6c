/** A table in IndexedDB. A write's promise resolves once its transaction is committed. */
export type BrowserTable = {
  get(key: IDBValidKey): Promise<unknown>;
  put(key: IDBValidKey, value: unknown): Promise<void>;
  /**
   * Puts in the place of a value what `change` makes of it; undefined deletes it. No other window
   * writes in between. Resolves with the value that is stored. One that stays the same isn't written: a
   * browser whose disk is full would refuse.
   */
  update(key: IDBValidKey, change: (stored: unknown) => unknown): Promise<unknown>;
  delete(key: IDBValidKey): Promise<void>;
  keys(range: IDBKeyRange): Promise<IDBValidKey[]>;
};

const ENTRIES = "entries";

function result<T>(request: IDBRequest<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}

export async function openBrowserTable(database: string): Promise<BrowserTable> {
  const opening = indexedDB.open(database, 1);
  opening.onupgradeneeded = () => opening.result.createObjectStore(ENTRIES);
  const db = await result(opening);

  const read = <T>(run: (entries: IDBObjectStore) => IDBRequest<T>) =>
    result(run(db.transaction(ENTRIES).objectStore(ENTRIES)));

  const write = (run: (entries: IDBObjectStore) => void) =>
    new Promise<void>((resolve, reject) => {
      const transaction = db.transaction(ENTRIES, "readwrite");
      transaction.oncomplete = () => resolve();
      transaction.onabort = () => reject(transaction.error);
      run(transaction.objectStore(ENTRIES));
    });

  return {
    get: (key) => read((entries) => entries.get(key)),
    put: (key, value) => write((entries) => entries.put(value, key)),
    async update(key, change) {
      let value: unknown;
      await write((entries) => {
        const found = entries.get(key);
        found.onsuccess = () => {
          value = change(found.result);
          if (value === found.result) return;
          if (value === undefined) entries.delete(key);
          else entries.put(value, key);
        };
      });
      return value;
    },
    delete: (key) => write((entries) => entries.delete(key)),
    keys: (range) => read((entries) => entries.getAllKeys(range)),
  };
}
