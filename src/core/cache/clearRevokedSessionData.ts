import { OUTBOX_NAMESPACE } from "../outbox/outboxStorage";
import type { KvStorage } from "../ports";
import { SESSION_CACHE_NAMESPACE } from "./sessionCache";

/** Whose session data the device holds. */
export const SESSION_DATA_OWNER_KEY = "sessionDataOwner";
/** Nobody's: the right to it was taken back. */
export const SESSION_DATA_REVOKED = "";

/** Deletes what the device holds of a user's sessions. All parts are tried, also when one fails. */
export async function clearRevokedSessionData(storage: KvStorage): Promise<void> {
  const empty = async (namespace: string) => {
    const keys = await storage.keys(namespace);
    await Promise.all(keys.map((key) => storage.delete(namespace, key)));
  };
  const results = await Promise.allSettled([
    storage.set("prefs", SESSION_DATA_OWNER_KEY, SESSION_DATA_REVOKED),
    empty(OUTBOX_NAMESPACE),
    empty(SESSION_CACHE_NAMESPACE),
  ]);
  for (const result of results) if (result.status === "rejected") throw result.reason;
}
