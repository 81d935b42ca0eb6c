import { allDone } from "./allDone";
import type { KvStorage } from "./ports";

/** Deletes all that is kept under a namespace. A key that can't be deleted saves no other. */
export async function emptyNamespace(storage: KvStorage, namespace: string): Promise<void> {
  const keys = await storage.keys(namespace);
  await allDone(keys.map((key) => storage.delete(namespace, key)));
}
