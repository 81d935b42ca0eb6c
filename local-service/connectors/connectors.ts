import type { ConnectorAccess, ConnectorGrant, ConnectorTool } from "@/core/contract/connector";
import type { Account } from "../accounts/accounts";
import { ServiceError } from "../serviceError";
import { MAIL_READING, offeredConnector } from "./offeredConnectors";

/** What may be read of a mailbox, by the name that its provider publishes. */
export const GMAIL_READING = "https://www.googleapis.com/auth/gmail.readonly";
const GMAIL_SENDING = "https://www.googleapis.com/auth/gmail.send";

/** What somebody whose GitHub holds nothing yet finds there. */
const STARTER_REPOS = ["example/first-steps", "example/notes"];

/** How one tool of a grant differs from the usual: granted, on, and for the user to switch. */
export type ToolSetting = Partial<Omit<ConnectorTool, "id">>;

type Settings = { revision: number; tools: Record<string, ToolSetting> };

/** What the user allowed on the authorisation page. */
export type Allowed = { provider: string; tier?: string; reading: boolean };

/** The outside accounts that one user has connected. */
export class Connectors {
  grants: readonly ConnectorGrant[] = [];
  /** What GitHub shows through a grant, as "owner/name". */
  repos: readonly string[] = [];
  private readonly settings = new Map<string, Settings>();

  /** The grant must be for GitHub and still active. */
  reposThrough(connectorRef: string): readonly string[] {
    const grant = this.find(connectorRef);
    if (grant.provider !== "github") throw new ServiceError("NOT_FOUND");
    if (grant.status !== "active") throw new ServiceError("FORBIDDEN");
    return this.repos;
  }

  /** Makes a grant, or renews the one that the user has; its time tells the two apart. */
  connect({ display_name, email }: Account, allowed: Allowed, at: string): void {
    const { provider, tier, reading } = allowed;
    const old = this.grants.find((each) => each.provider === provider && each.status !== "revoked");
    const connector_ref = old?.connector_ref ?? `con_${provider}_${this.grants.length + 1}`;
    const grant: ConnectorGrant = {
      connector_ref,
      provider,
      status: "active",
      ...(provider === "github"
        ? { account_login: display_name.toLowerCase().replaceAll(" ", "-") }
        : { account_email: email }),
      ...(provider === "gmail" && {
        scope_tier: tier,
        granted_scopes: reading ? [GMAIL_SENDING, GMAIL_READING] : [GMAIL_SENDING],
      }),
      created_at: at,
    };
    this.grants = [...this.grants.filter((each) => each !== old), grant];
    this.settingsOf(connector_ref).revision += 1;
    if (provider === "github" && this.repos.length === 0) this.repos = STARTER_REPOS;
  }

  access(connectorRef: string): ConnectorAccess {
    const grant = this.find(connectorRef);
    const { revision, tools } = this.settingsOf(connectorRef);
    const scopes = grant.granted_scopes;
    const unread = grant.provider === "gmail" && scopes && !scopes.includes(GMAIL_READING);
    return {
      connector_ref: connectorRef,
      status: grant.status === "needs_reauth" ? "reauth" : grant.status,
      account: { label: grant.account_label ?? grant.account_email ?? grant.account_login },
      tools: (offeredConnector(grant.provider ?? "")?.tools ?? []).map((tool) => ({
        ...tool,
        granted: !(unread && MAIL_READING.includes(tool.id)),
        enabled: true,
        mutable: true,
        ...tools[tool.id],
      })),
      revision,
    };
  }

  setTool(connectorRef: string, id: string, enabled: boolean, revision: number): ConnectorAccess {
    const { status, tools = [] } = this.access(connectorRef);
    if (status !== "active") refuse(status === "revoked" ? "revoked" : "needs_reauth");
    const settings = this.checkedSettings(connectorRef, revision);
    const tool = tools.find((each) => each.id === id);
    if (!tool?.granted || !tool.mutable) refuse("tool_not_mutable");
    this.adjustTool(connectorRef, id, { enabled });
    settings.revision += 1;
    return this.access(connectorRef);
  }

  /** Whoever hasn't loaded the access has no revision to name. */
  revoke(connectorRef: string, revision?: number): void {
    if (this.find(connectorRef).status === "revoked") refuse("revoked");
    if (revision !== undefined) this.checkedSettings(connectorRef, revision);
    this.setStatus(connectorRef, "revoked");
  }

  setStatus(connectorRef: string, status: ConnectorGrant["status"]): void {
    this.grants = this.grants.map((each) =>
      each.connector_ref === connectorRef ? { ...each, status } : each,
    );
    this.settingsOf(connectorRef).revision += 1;
  }

  /** As a change on another device would. */
  raiseRevisions(): void {
    for (const { connector_ref } of this.grants) this.settingsOf(connector_ref).revision += 1;
  }

  adjustTool(connectorRef: string, id: string, setting: ToolSetting): void {
    const { tools } = this.settingsOf(connectorRef);
    tools[id] = { ...tools[id], ...setting };
  }

  private find(connectorRef: string): ConnectorGrant {
    const grant = this.grants.find(({ connector_ref }) => connector_ref === connectorRef);
    if (!grant) throw new ServiceError("NOT_FOUND");
    return grant;
  }

  private settingsOf(connectorRef: string): Settings {
    const settings = this.settings.get(connectorRef) ?? { revision: 0, tools: {} };
    this.settings.set(connectorRef, settings);
    return settings;
  }

  private checkedSettings(connectorRef: string, revision: number): Settings {
    const settings = this.settingsOf(connectorRef);
    if (settings.revision !== revision) refuse("revision_mismatch");
    return settings;
  }
}

function refuse(reason: string): never {
  throw new ServiceError("CONFLICT", { reason });
}
