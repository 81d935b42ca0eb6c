/*
 * Chooses the words for a connector's state and for its failures. Grants are first reduced to a
 * state by `connState` and `gmailLimited`, and that state, with the provider and any running
 * attempt, picks a text. Failures go from a reason code through a table to a text, with a fallback
 * for codes the table lacks. The functions return keys, with variables beside them where needed,
 * and leave the translating to whoever shows them. Nothing here holds state.
 */
import type { KeyedMsg } from "@/common/format/keyedMsg";
import { ApiError } from "@/core/api/errors";
import type { ConnectorGrant } from "@/core/contract/connector";
import { fieldsOf, textOf } from "@/core/contract/outsideData";
import { ownValue } from "@/core/ownValue";
import { textKey } from "@/i18n/textKey";
import type { ConnectFlow } from "./connectFlows";
import { accountOf, connState, type GmailTier, gmailLimited } from "./grantState";

export const GMAIL_TIERS: readonly { value: GmailTier; title: string; sub: string }[] = [
  {
    value: "read_send",
    title: textKey("Read & send"),
    sub: textKey("Search and read mail, draft and send"),
  },
  {
    value: "send_only",
    title: textKey("Send only"),
    sub: textKey("Send mail you approve; can’t read your inbox"),
  },
];

/**
 * `warn` is left out, not set to false, where the row needs no attention.
 */
type RowState = { msg: KeyedMsg; warn?: boolean };

/** How a connector stands, for its row in the list. */
export function rowSub(provider: string, grant?: ConnectorGrant, flow?: ConnectFlow): RowState {
  // Waiting comes before the grant, so somebody who reconnects a live account sees the wait. An
  // attempt at another step counts only while the state is "off"; with a live grant, a failed one
  // leaves the row as it was.
  if (flow?.step === "wait") return { msg: { key: textKey("Waiting for browser…") } };
  const state = connState(grant);
  if (state === "off") {
    return flow
      ? { msg: { key: textKey("Not completed") }, warn: true }
      : { msg: { key: textKey("Not connected") } };
  }
  // Must come before the Gmail branch, which goes by the tier: an expired grant with the tier
  // "read_send" would otherwise read as "Read & send".
  if (state === "reauth") return { msg: { key: textKey("Reconnect needed") }, warn: true };
  if (provider === "gmail") {
    if (state === "partial") return { msg: { key: textKey("Send only · limited") }, warn: true };
    // Only an explicit "send_only" counts, so a grant without a tier is shown as "Read & send".
    const sendOnly = grant?.scope_tier === "send_only";
    return { msg: { key: sendOnly ? textKey("Send only") : textKey("Read & send") } };
  }
  // An unknown account is an empty string, which picks the plain "Connected" and not a text with a
  // gap after the dot.
  const account = accountOf(grant);
  return {
    msg: account
      ? { key: textKey("Connected · {account}"), vars: { account } }
      : { key: textKey("Connected") },
  };
}

/** What a connector's page has to say above all else, and the tier that a renewal asks for. */
export type DetailNotice = { title: string; footer: string; tier?: string };

export function detailNotice(grant?: ConnectorGrant): DetailNotice | null {
  if (connState(grant) === "reauth") {
    return {
      title: textKey("Authorization expired"),
      footer: textKey("Reconnect to restore permissions."),
      tier: grant?.scope_tier,
    };
  }
  // True for a refused reading scope and also for a grant that is send-only by choice, so both get
  // the notice below.
  if (!gmailLimited(grant)) return null;
  // The tier is fixed here, unlike in the renewal above: renewing a "send_only" grant with its own
  // tier would leave the mailbox unreadable.
  return {
    title: textKey("Reading not granted"),
    footer: textKey("Your agent can’t read mail. Reconnect and allow reading to use Read & send."),
    tier: "read_send",
  };
}

export function detailSubtitle(provider: string, grant?: ConnectorGrant): string | null {
  // Comes before the general Gmail text, which would otherwise hide it. An expired send-only grant
  // isn't counted as limited and gets the general text.
  if (gmailLimited(grant)) return textKey("Send-only access. Inbox reading is not granted.");
  if (provider === "gmail") return textKey("Read-only or read and write access to Gmail.");
  if (provider === "github") return textKey("Manage repositories, issues and pull requests");
  return null;
}

const ACCESS_ERRORS: Readonly<Record<string, string>> = {
  revision_mismatch: textKey(
    "Permissions changed on another device and were refreshed. Try again.",
  ),
  needs_reauth: textKey("This connection needs to be authorized again. Reconnect to make changes."),
  revoked: textKey("Connection lost."),
  tool_not_mutable: textKey("This permission can’t be changed."),
};

/** What the service gives as the reason of a failure, if anything. */
function errorReason(error: unknown): string | undefined {
  // An `ApiError` carries the reply in its body; anything else is searched as it is. A body of {
  // details: { reason: "revoked" } } gives "revoked".
  const body = error instanceof ApiError ? error.body : error;
  return textOf(fieldsOf(fieldsOf(body).details).reason);
}

/** Why the service refused a change of a grant; null where only the failure itself can say it. */
export function accessErrorKey(error: unknown): string | null {
  const reason = errorReason(error);
  // `||` also turns an empty reason into null. `useToolSwitch` puts its own text in with `??`,
  // which would let an empty string through.
  return (reason && ownValue(ACCESS_ERRORS, reason)) || null;
}

const CONNECT_FAILURES: Readonly<Record<string, string>> = {
  access_denied: textKey("You cancelled on the authorization page."),
  denied: textKey("The service declined this authorization."),
  missing_code: textKey("The authorization page didn’t return a code."),
  invalid_code: textKey("The authorization code is invalid or expired."),
  missing_refresh: textKey(
    "The service didn’t grant lasting access. Allow all permissions on the authorization page.",
  ),
  account_mismatch: textKey(
    "Another account is already connected. Disconnect it first to switch accounts.",
  ),
  upstream_unavailable: textKey("The service is unavailable right now. Try again later."),
  forbidden: textKey("This account isn’t allowed to complete authorization."),
  not_configured: textKey("This connection isn’t available yet."),
  expired: textKey("The authorization page expired."),
  finish_rejected: textKey(
    "The authorization token is invalid or expired (finish within 5 minutes, with the account that started connecting).",
  ),
  finish_failed: textKey(
    "Something went wrong finishing the connection (network or service error). This authorization wasn’t saved.",
  ),
};

/** Why an attempt ended without a connection. */
export function connectFailKey(reason: string | undefined, provider: string): string {
  // The reason comes from outside, so only the table's own keys may match; a plain index with
  // "constructor" would find an inherited function.
  const known = reason === undefined ? undefined : ownValue(CONNECT_FAILURES, reason);
  if (known) return known;
  return provider === "gmail"
    ? textKey("The browser was closed before Google finished. Nothing was connected.")
    : textKey("Authorization wasn’t completed. You can connect again.");
}
