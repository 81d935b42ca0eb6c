/** A table in IndexedDB. A write's promise resolves once its transaction is committed. */
export type BrowserTable = {
  get(key: IDBValidKey): Promise<unknown>;
  put(key: IDBValidKey, value: unknown): Promise<void>;
  /** Adds the value unless the key has one already. Resolves with the value that is stored. */
  getOrAdd(key: IDBValidKey, value: unknown): Promise<unknown>;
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
    async getOrAdd(key, value) {
      let standing = value;
      await write((entries) => {
        const found = entries.get(key);
        found.onsuccess = () => {
          if (found.result === undefined) entries.add(value, key);
          else standing = found.result;
        };
      });
      return standing;
    },
    delete: (key) => write((entries) => entries.delete(key)),
    keys: (range) => read((entries) => entries.getAllKeys(range)),
  };
}
