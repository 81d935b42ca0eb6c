/*
 * Reads local and session storage, cookies and the IndexedDB databases of a page into one flat
 * list of texts, so that a test can search them without knowing where something is kept.
 */
import type { Page } from "@playwright/test";

/** All that the app keeps in the browser, one text for each entry: its place, key and value. */
export function storedData(page: Page): Promise<string[]> {
  return page.evaluate(async () => {
    const done = <T>(request: IDBRequest<T>) =>
      new Promise<T>((resolve, reject) => {
        request.onsuccess = () => resolve(request.result);
        request.onerror = () => reject(request.error);
      });
    // An entry is a pair, which the template joins with a comma: key `a` with value `b` gives
    // `localStorage a,b`. Without cookies the split yields one empty text, which the filter drops.
    const entries = [
      ...Object.entries(localStorage).map((entry) => `localStorage ${entry}`),
      ...Object.entries(sessionStorage).map((entry) => `sessionStorage ${entry}`),
      ...document.cookie.split("; ").filter(Boolean),
    ];
    for (const { name = "" } of await indexedDB.databases()) {
      const database = await done(indexedDB.open(name));
      for (const store of database.objectStoreNames) {
        const table = database.transaction(store).objectStore(store);
        // One read transaction gives keys and values in the same key order, so `at` pairs them.
        const [keys, values] = await Promise.all([done(table.getAllKeys()), done(table.getAll())]);
        keys.forEach((key, at) => {
          entries.push(`${name} ${JSON.stringify(key)} ${JSON.stringify(values[at])}`);
        });
      }
      // A connection left open could block the app from upgrading or deleting the database.
      database.close();
    }
    return entries;
  });
}
