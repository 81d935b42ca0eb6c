import { type Empty, type Entries, entry, type Open, type Page, repeatable } from "./entry";
import type {
  ConnectFinishStatusValues,
  ConnectorAccessStatusValues,
  ConnectorClientValues,
  ConnectorConnectErrorReasonValues,
  ConnectorGroupValues,
  ConnectorTypeValues,
  GmailScopeTierValues,
} from "./values/connectors";

/** A text in both languages, of which either may be missing. */
type BothTexts = { zh?: string; en?: string };

/** An outside account that the user has connected. `providerOf` of `data/connectors` names its provider. */
export type ConnectorGrant = {
  connector_ref: string;
  provider?: Open<typeof ConnectorTypeValues>;
  /** What older grants call their provider. */
  type?: Open<typeof ConnectorTypeValues>;
  /** "needs_reauth" means the same as "reauth". */
  status?: Open<typeof ConnectorAccessStatusValues> | "needs_reauth";
  account_label?: string;
  account_login?: string;
  account_email?: string;
  /** What the user asked for, of Gmail only. */
  scope_tier?: Open<typeof GmailScopeTierValues>;
  /** What the provider granted, as OAuth scopes. */
  granted_scopes?: readonly string[];
  created_at?: string;
};

/** An outside service that can be connected. */
export type ConnectorEntry = {
  provider: string;
  name: string;
  group?: Open<typeof ConnectorGroupValues>;
  summary?: BothTexts;
  /** A hint at its icon. */
  logo_key?: string;
};

/** What the agent may do through one grant. */
export type ConnectorAccess = {
  connector_ref: string;
  status?: Open<typeof ConnectorAccessStatusValues>;
  account?: { label?: string };
  tools?: readonly ConnectorTool[];
  /** Rises with every change; a change names the one that it was made on. */
  revision?: number;
};

export type ConnectorTool = {
  id: string;
  label?: BothTexts;
  description?: BothTexts;
  /** Why it is as it is; stands in for the description. */
  reason?: BothTexts;
  /** The authorisation covers it. */
  granted?: boolean;
  enabled?: boolean;
  /** The user may switch it. */
  mutable?: boolean;
};

/** The page on which the user allows a connection, and until when it can be used. */
export type ConnectStart = { authorize_url: string; expires_at?: string };

export type GithubRepo = {
  name: string;
  /** As "owner/name". */
  full_name: string;
};

/** Where the authorisation page returns to. */
type From = { client: (typeof ConnectorClientValues)[number] };

/** What an outside account came back with after the user allowed, or refused, the connection. */
export type ConnectorCallback = {
  provider: string;
  status: "connected" | "pending" | "error";
  /** Completes a pending connection. */
  finish?: string;
  reason?: string;
};

export const connectorCalls = {
  "connector.FinishConnect": repeatable<{
    params: { finish: string };
    reply: {
      provider?: string;
      status?: Open<typeof ConnectFinishStatusValues>;
      reason?: Open<typeof ConnectorConnectErrorReasonValues>;
    };
  }>(),
  "connector.GetConnectorAccess": entry<{ params: Empty; reply: ConnectorAccess }>("connector_ref"),
  "connector.ListConnectorCatalog": entry<{
    params: Empty;
    reply: { entries?: readonly ConnectorEntry[] };
  }>(),
  "connector.ListGithubRepos": entry<{
    params: Page & { q?: string };
    reply: { repos?: readonly GithubRepo[]; next_cursor?: string };
  }>(),
  "connector.ListGrants": entry<{ params: Empty; reply: { grants?: readonly ConnectorGrant[] } }>(),
  "connector.Revoke": repeatable<{ params: { revision?: number }; reply: Empty }>(),
  "connector.SetConnectorTool": repeatable<{
    params: { enabled: boolean; revision?: number };
    reply: ConnectorAccess;
  }>("connector_ref"),
  "connector.StartConnect": repeatable<{
    params: From & { provider: string };
    reply: ConnectStart;
  }>("authorize_url"),
  "connector.StartGithubConnect": repeatable<{ params: From; reply: ConnectStart }>(
    "authorize_url",
  ),
  "connector.StartGmailConnect": repeatable<{
    params: From & { scope_tier?: Open<typeof GmailScopeTierValues> };
    reply: ConnectStart;
  }>("authorize_url"),
} satisfies Entries;
