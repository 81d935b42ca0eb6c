import type { ConnectorGrant } from "@/core/contract/connector";
import type { GmailScopeTierValues } from "@/core/contract/values/connectors";
import { providerOf } from "@/data/connectors/grants";

/** What the user asks for when they connect Gmail. */
export type GmailTier = (typeof GmailScopeTierValues)[number];

/** The scope with which Google lets somebody's mail be read, as it publishes it. */
export const GMAIL_READONLY_SCOPE = "https://www.googleapis.com/auth/gmail.readonly";

/** "partial": the user asked for reading their mail and then didn't allow it. */
export type ConnState = "off" | "reauth" | "partial" | "on";

/** The account's name at the outside service; empty if it isn't known. */
export const accountOf = (grant?: ConnectorGrant): string =>
  grant?.account_label || grant?.account_login || grant?.account_email || "";

/** The provider's grant, also one that has to be renewed. */
export function liveGrant(
  grants: readonly ConnectorGrant[] | undefined,
  provider: string,
): ConnectorGrant | undefined {
  return grants?.find((grant) => providerOf(grant) === provider && grant.status !== "revoked");
}

export function connState(grant?: ConnectorGrant): ConnState {
  if (!grant || grant.status === "revoked") return "off";
  if (grant.status === "needs_reauth" || grant.status === "reauth") return "reauth";
  const refused =
    providerOf(grant) === "gmail" &&
    grant.scope_tier === "read_send" &&
    // An absent list says nothing, an empty one that nothing was granted.
    grant.granted_scopes?.includes(GMAIL_READONLY_SCOPE) === false;
  return refused ? "partial" : "on";
}

/** Whether there is something to manage, and not only something to connect. */
export const hasManage = (grant?: ConnectorGrant): boolean => connState(grant) !== "off";

/** A mailbox that the agent can't read. */
export function gmailLimited(grant?: ConnectorGrant): boolean {
  if (!grant || providerOf(grant) !== "gmail") return false;
  const state = connState(grant);
  return state === "partial" || (state === "on" && grant.scope_tier === "send_only");
}

/** What is chosen on the connect page before anybody chooses. */
export const defaultTier = (grant?: ConnectorGrant): GmailTier =>
  connState(grant) === "on" && grant?.scope_tier === "send_only" ? "send_only" : "read_send";

/** The same text for two grants exactly when nothing tells them apart; empty for none. */
export function grantSig(grant?: ConnectorGrant): string {
  if (!grant) return "";
  const { connector_ref, status, scope_tier, granted_scopes = [], created_at } = grant;
  return JSON.stringify(
    [connector_ref, status, accountOf(grant), scope_tier, granted_scopes, created_at].map(
      (value) => value ?? null,
    ),
  );
}
