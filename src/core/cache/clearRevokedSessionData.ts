import { OUTBOX_NAMESPACE } from "../outbox/outboxStorage";
import type { KvStorage } from "../ports";
import { SESSION_CACHE_NAMESPACE } from "./sessionCache";

/** Whose session data the device holds. */
export const SESSION_DATA_OWNER_KEY = "sessionDataOwner";
/** Nobody's: the right to it was taken back. */
export const SESSION_DATA_REVOKED = "";

/** Deletes what the device holds of a user's sessions. All of it is tried, also when a part fails. */
export async function clearRevokedSessionData(storage: KvStorage): Promise<void> {
  const empty = async (namespace: string) => {
    const keys = await storage.keys(namespace);
    await allEnded(keys.map((key) => storage.delete(namespace, key)));
  };
  await allEnded([
    storage.set("prefs", SESSION_DATA_OWNER_KEY, SESSION_DATA_REVOKED),
    empty(OUTBOX_NAMESPACE),
    empty(SESSION_CACHE_NAMESPACE),
  ]);
}

/** Waits for all, then fails with the first failure in the order given, whichever came first. */
async function allEnded(work: readonly Promise<void>[]): Promise<void> {
  const results = await Promise.allSettled(work);
  for (const result of results) if (result.status === "rejected") throw result.reason;
}
