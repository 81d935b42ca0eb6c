import { createStore } from "zustand/vanilla";
import { CONNECTOR_FINISH_REASON, completeConnectorOAuth } from "@/core/account/connectorOAuth";
import type { ApiClient } from "@/core/api/apiClient";
import { isCode } from "@/core/api/errors";
import type { ConnectorGrant, ConnectStart } from "@/core/contract/connector";
import { type Keyed, keyed, withKey, withoutKey } from "@/core/keyed";
import { Listeners } from "@/core/listeners";
import { providerOf } from "@/data/connectors/grants";
import type {
  ArrivedCallback,
  ConnectorOAuthPort,
} from "@/services/platform/device/connectorOAuth";
import { accountOf, grantSig, liveGrant } from "./grantState";

/** One attempt to connect a provider in the system's browser. */
export type ConnectFlow = {
  /** Rises from attempt to attempt. */
  id: number;
  /** As the toast names the connector. */
  name: string;
  /** Waits for the browser, or ended without a connection. */
  step: "wait" | "fail";
  startedAt: number;
  expiresAt: number;
  /** The signature of the grant that there was at the start; only another one counts. */
  baseline: string;
  tier?: string;
  /** For `connectFailKey`. */
  reason?: string;
};

export type StartRequest = {
  provider: string;
  name: string;
  /** The provider's grant as the screen shows it. */
  grant?: ConnectorGrant;
  /** Of Gmail only. */
  tier?: string;
};

type Ports = {
  api: Pick<ApiClient, "call">;
  port: Pick<ConnectorOAuthPort, "client" | "onCallback">;
  openExternal: (address: string) => void;
  /** Tells the user which account is connected now; it may have no name. */
  announce: (name: string, account: string) => void;
  now?: () => number;
};

type ConnectFlowsState = {
  flows: Keyed<ConnectFlow>;
  /** Providers for whose authorisation page the service is being asked. */
  starting: Keyed<true>;
};

const ATTEMPT_MS = 600_000;

/** Until when an attempt waits, in milliseconds since the epoch. */
export function flowExpiry(expiresAt: string | undefined, now: number): number {
  const at = Date.parse(expiresAt ?? "");
  return Number.isFinite(at) ? at : now + ATTEMPT_MS;
}

const activeGrant = (grants: readonly ConnectorGrant[], provider: string) =>
  grants.find((grant) => providerOf(grant) === provider && grant.status === "active");

/** A grant that is found in the same moment in which the attempt expires counts. */
export function checkFlow(
  { baseline, expiresAt }: Pick<ConnectFlow, "baseline" | "expiresAt">,
  grants: readonly ConnectorGrant[],
  provider: string,
  now: number,
): "connected" | "expired" | "waiting" {
  const active = activeGrant(grants, provider);
  if (active && grantSig(active) !== baseline) return "connected";
  return now >= expiresAt ? "expired" : "waiting";
}

type CallbackAction =
  | { type: "ignore" }
  | { type: "fail"; reason?: string }
  | { type: "check" }
  | { type: "finish"; finish: string };

/** What a callback from the browser means for a provider's attempt. */
export function callbackAction(
  { provider: from, status, finish, reason, arrivedAt }: ArrivedCallback,
  provider: string,
  flow: Pick<ConnectFlow, "startedAt"> | undefined,
): CallbackAction {
  // A callback from before the start belongs to an earlier attempt, which the user has given up.
  if (from !== provider || !flow || arrivedAt < flow.startedAt) return { type: "ignore" };
  if (status === "error") return { type: "fail", reason };
  if (status === "connected") return { type: "check" };
  return finish ? { type: "finish", finish } : { type: "fail", reason: "finish_failed" };
}

/**
 * The signed-in user's attempts, one for each provider, which all screens share. An attempt ends by
 * whichever comes first: the callback from the browser, or a new grant in the service's list. It is
 * reported once.
 */
export class ConnectFlows {
  readonly store = createStore<ConnectFlowsState>(() => ({ flows: keyed(), starting: keyed() }));
  private readonly reports = new Listeners<{
    provider: string;
    grants: readonly ConnectorGrant[];
  }>();
  private readonly now: () => number;
  private lastId = 0;
  /** By provider, the last attempt that a report has covered. */
  private readonly reported = new Map<string, number>();
  private readonly stopListening: () => void;

  constructor(private readonly ports: Ports) {
    this.now = ports.now ?? Date.now;
    this.stopListening = ports.port.onCallback((callback) => this.receive(callback));
  }

  flow = (provider: string): ConnectFlow | undefined => this.store.getState().flows[provider];

  /**
   * Opens the authorisation page; a second call for the same provider does nothing meanwhile. Fails
   * as the service does, and then nothing has changed.
   */
  async start(request: StartRequest): Promise<void> {
    const { provider } = request;
    if (this.store.getState().starting[provider]) return;
    this.store.setState(({ starting }) => ({ starting: withKey(starting, provider, true) }));
    try {
      await this.begin(request);
    } finally {
      this.store.setState(({ starting }) => ({ starting: withoutKey(starting, provider) }));
    }
  }

  /** Gmail's attempt stays, as one that failed: the page then says that nothing was connected. */
  cancel(provider: string): void {
    const flow = this.flow(provider);
    if (flow && provider === "gmail") this.fail(provider, flow);
    else this.reset(provider);
  }

  /** Forgets the attempt, also one that failed. */
  reset(provider: string): void {
    this.store.setState(({ flows }) => ({ flows: withoutKey(flows, provider) }));
  }

  /** Asks the service whether the attempt has led to a grant. */
  async check(provider: string): Promise<void> {
    const flow = this.flow(provider);
    if (flow?.step === "wait") await this.look(provider, flow);
  }

  /** Failures that a working grant has made pointless. */
  clearStale(grants: readonly ConnectorGrant[]): void {
    for (const [provider, { step }] of Object.entries(this.store.getState().flows)) {
      if (step === "fail" && liveGrant(grants, provider)?.status === "active") {
        this.reset(provider);
      }
    }
  }

  /** Calls back with the fresh grants whenever the provider has been connected. */
  onConnected(provider: string, listener: (grants: readonly ConnectorGrant[]) => void) {
    return this.reports.add((report) => {
      if (report.provider === provider) listener(report.grants);
    });
  }

  /** The user has gone. */
  dispose(): void {
    this.stopListening();
    this.store.setState({ flows: keyed() });
  }

  private async begin(request: StartRequest): Promise<void> {
    const { provider, name, grant, tier } = request;
    let page: ConnectStart | undefined;
    try {
      page = await this.askForPage(request);
    } catch (error) {
      if (!isCode(error, "NOT_IMPLEMENTED")) throw error;
    }
    const startedAt = this.now();
    this.lastId += 1;
    const attempt = { id: this.lastId, name, startedAt, tier };
    if (!page) {
      const reason = "not_configured";
      this.put(provider, { ...attempt, step: "fail", expiresAt: 0, baseline: "", reason });
      return;
    }
    const expiresAt = flowExpiry(page.expires_at, startedAt);
    this.put(provider, { ...attempt, step: "wait", expiresAt, baseline: grantSig(grant) });
    this.ports.openExternal(page.authorize_url);
  }

  private askForPage({ provider, tier }: StartRequest): Promise<ConnectStart> {
    const { api, port } = this.ports;
    const { client } = port;
    if (provider === "github") return api.call("connector.StartGithubConnect", { client });
    if (provider === "gmail") {
      return api.call("connector.StartGmailConnect", { client, scope_tier: tier });
    }
    return api.call("connector.StartConnect", { provider, client });
  }

  /** Wherever its user is by now: Android may have ended the screen from which they left. */
  private receive(callback: ArrivedCallback): void {
    const { provider } = callback;
    const flow = this.flow(provider);
    const action = callbackAction(callback, provider, flow);
    if (!flow || action.type === "ignore") return;
    if (action.type === "fail") this.fail(provider, flow, action.reason);
    else if (action.type === "check") {
      // A grant may have been renewed without a trace, so any active one counts from now on.
      this.put(provider, { ...flow, baseline: "" });
      void this.look(provider, flow);
    } else void this.finish(provider, flow, action.finish);
  }

  /** Also completes an attempt that had failed. */
  private async finish(provider: string, flow: ConnectFlow, finish: string): Promise<void> {
    const callback = { provider, status: "pending", finish } as const;
    const result = await completeConnectorOAuth(this.ports.api, callback);
    if (result.status === "error") {
      const { rejected, failed } = CONNECTOR_FINISH_REASON;
      // The token may have done its work all the same, when only the reply was lost.
      if (result.reason === rejected || result.reason === failed) await this.look(provider, flow);
      this.fail(provider, flow, result.reason);
      return;
    }
    const grants = await this.grants();
    if (grants) this.report(provider, flow, grants);
  }

  private async look(provider: string, asked: ConnectFlow): Promise<void> {
    const grants = await this.grants();
    const flow = this.flow(provider);
    if (!grants || flow?.id !== asked.id) return;
    const result = checkFlow(flow, grants, provider, this.now());
    if (result === "connected") this.report(provider, flow, grants);
    else if (result === "expired" && flow.step === "wait") this.fail(provider, flow, "expired");
  }

  /** Nothing when the list can't be had: the next check asks again. */
  private grants(): Promise<readonly ConnectorGrant[] | undefined> {
    return this.ports.api.call("connector.ListGrants").then(
      ({ grants = [] }) => grants,
      () => undefined,
    );
  }

  private report(provider: string, flow: ConnectFlow, grants: readonly ConnectorGrant[]): void {
    if (flow.id <= (this.reported.get(provider) ?? 0)) return;
    this.reported.set(provider, this.lastId);
    // The screens get the grant before the attempt goes, or they would show neither for a moment.
    this.reports.call({ provider, grants });
    this.reset(provider);
    this.ports.announce(flow.name, accountOf(activeGrant(grants, provider)));
  }

  /** Unless the attempt has ended meanwhile, or another has taken its place. */
  private fail(provider: string, flow: ConnectFlow, reason?: string): void {
    const current = this.flow(provider);
    if (current?.id === flow.id) this.put(provider, { ...current, step: "fail", reason });
  }

  private put(provider: string, flow: ConnectFlow): void {
    this.store.setState(({ flows }) => ({ flows: withKey(flows, provider, flow) }));
  }
}
