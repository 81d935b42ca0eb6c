import { allDone } from "../allDone";
import { emptyNamespace } from "../emptyNamespace";
import { OUTBOX_NAMESPACE } from "../outbox/outboxStorage";
import type { KvStorage } from "../ports";
import { SESSION_CACHE_NAMESPACE } from "./sessionCache";

/** Whose session data the device holds. */
export const SESSION_DATA_OWNER_KEY = "sessionDataOwner";
/** Nobody's: the right to it was taken back. */
export const SESSION_DATA_REVOKED = "";

/** Deletes what the device holds of a user's sessions. All parts are tried, also when one fails. */
export function clearRevokedSessionData(storage: KvStorage): Promise<void> {
  return allDone([
    storage.set("prefs", SESSION_DATA_OWNER_KEY, SESSION_DATA_REVOKED),
    emptyNamespace(storage, OUTBOX_NAMESPACE),
    emptyNamespace(storage, SESSION_CACHE_NAMESPACE),
  ]);
}
