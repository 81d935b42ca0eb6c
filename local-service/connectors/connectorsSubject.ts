/*
 * Offers the operations for connecting outside accounts and managing their grants. A start
 * operation opens an attempt and returns the address of the authorisation page; the page then
 * stores the grant itself or issues a token for FinishConnect. Grants, tools and repositories are
 * kept per user, while attempts are shared and therefore carry their user's id. The troubles put
 * grants and attempts into states that a client must cope with.
 */
import { ConnectorClientValues, GmailScopeTierValues } from "@/core/contract/values/connectors";
import type { Account } from "../accounts/accounts";
import { isLoopback } from "../accounts/loginClients";
import { isoTime } from "../clock";
import type { LocalService } from "../localService";
import { type Caller, defineOperations } from "../operation";
import { flag, invalid, oneOf, optionalText, requiredText, wholeNumber } from "../params";
import { PerUser } from "../perUser";
import { ServiceError } from "../serviceError";
import type { Subject } from "../subject";
import { authorizationRoutes } from "./authorizationPage";
import { seedBusyConnectors } from "./busyConnectors";
import { ConnectAttempts } from "./connectAttempts";
import { Connectors } from "./connectors";
import { offeredConnector, offeredConnectors } from "./offeredConnectors";

/** Where a phone's system hands links to the app. */
const APP_SCHEME = "corvane:";

/**
 * The client is still unchecked here; startConnect does that for all three start operations.
 */
type Start = { provider: string; tier?: string; client: unknown };

/** Opens the authorisation page for an attempt, whose way back is fixed here and never asked again. */
function startConnect(
  { connectAttempts }: LocalService,
  { user_id }: Account,
  { provider, tier, client }: Start,
  { origin, appOrigin = "" }: Caller,
) {
  const offered = offeredConnector(provider);
  if (!offered) throw new ServiceError("NOT_FOUND");
  if (offered.closed) throw new ServiceError("NOT_IMPLEMENTED");
  const inBrowser = oneOf({ client }, "client", ConnectorClientValues) === "web";
  // A web client is led back to its own origin, and only to a loopback one, because the way back
  // can carry a finish token.
  if (inBrowser && !isLoopback(appOrigin)) throw invalid({ client }, "client");
  const returnTo = inBrowser ? appOrigin : APP_SCHEME;
  const { id, expiresAt } = connectAttempts.open.add({ userId: user_id, provider, tier, returnTo });
  return { authorize_url: `${origin}/connect/${id}`, expires_at: isoTime(expiresAt) };
}

const operations = defineOperations({
  "connector.ListConnectorCatalog": () => ({
    entries: offeredConnectors.map(({ provider, name, group, summary }) => ({
      provider,
      name,
      group,
      summary,
    })),
  }),

  "connector.ListGrants": ({ connectors }, { user_id }) => ({
    grants: connectors.of(user_id).grants,
  }),

  "connector.StartGithubConnect": (service, account, { client }, caller) =>
    startConnect(service, account, { provider: "github", client }, caller),

  "connector.StartGmailConnect": (service, account, params, caller) => {
    // Only Gmail has a tier. It decides whether the page offers the checkbox for reading.
    const tier = oneOf(params, "scope_tier", GmailScopeTierValues);
    return startConnect(
      service,
      account,
      { provider: "gmail", tier, client: params.client },
      caller,
    );
  },

  "connector.StartConnect": (service, account, params, caller) => {
    const provider = requiredText(params, "provider");
    return startConnect(service, account, { provider, client: params.client }, caller);
  },

  "connector.FinishConnect": ({ connectAttempts, connectors, clock }, account, params) => {
    const token = requiredText(params, "finish");
    const attempt = connectAttempts.finished.find(token);
    // An unknown, expired or spent token gives no attempt, so it fails just like one of another
    // user.
    if (attempt?.userId !== account.user_id) throw new ServiceError("FORBIDDEN");
    // Only now: in somebody else's hands a token isn't spent.
    connectAttempts.finished.take(token);
    // Reading matters for Gmail alone, whose grant the page stores itself without a token.
    const allowed = { provider: attempt.provider, reading: true };
    connectors.of(account.user_id).connect(account, allowed, isoTime(clock.wall()));
    return { status: "connected" };
  },

  "connector.GetConnectorAccess": ({ connectors }, { user_id }, params) =>
    connectors.of(user_id).access(requiredText(params, "connector_ref")),

  "connector.SetConnectorTool": ({ connectors }, { user_id }, params) =>
    connectors
      .of(user_id)
      .setTool(
        requiredText(params, "connector_ref"),
        requiredText(params, "tool_id"),
        flag(params, "enabled"),
        wholeNumber(params, "revision", 0),
      ),

  "connector.Revoke": ({ connectors }, { user_id }, params) => {
    // Without a revision the grant is revoked unchecked; with one, it must match the current
    // revision.
    const revision = params.revision === undefined ? undefined : wholeNumber(params, "revision", 0);
    connectors.of(user_id).revoke(requiredText(params, "connector_ref"), revision);
  },

  /** The cursor is the number of repositories that earlier pages held. */
  "connector.ListGithubRepos": ({ connectors }, { user_id }, params) => {
    // An empty query is part of every name, so nothing is filtered out.
    const query = optionalText(params, "q")?.toLowerCase() ?? "";
    const found = connectors
      .of(user_id)
      .reposThrough(requiredText(params, "connector_ref"))
      .filter((fullName) => fullName.toLowerCase().includes(query));
    // With 34 found and a limit of 30, the first page gives cursor "30" and the second holds 4 and
    // gives none. The cursor counts within the filtered list, so the query must stay the same from
    // page to page.
    const from = wholeNumber(params, "cursor", 0);
    const to = from + wholeNumber(params, "limit", 30, 1);
    return {
      repos: found
        .slice(from, to)
        .map((full_name) => ({ name: full_name.slice(full_name.indexOf("/") + 1), full_name })),
      ...(to < found.length && { next_cursor: String(to) }),
    };
  },
});

type State = { connectors: PerUser<Connectors>; connectAttempts: ConnectAttempts };

const everybodys = ({ accounts, connectors }: LocalService) =>
  accounts.all.map(({ user_id }) => connectors.of(user_id));

export const connectorsSubject: Subject<State> = {
  create: ({ clock }) => ({
    connectors: new PerUser(() => new Connectors()),
    connectAttempts: new ConnectAttempts(clock),
  }),

  operations,

  routes: authorizationRoutes,

  seed: { busy: seedBusyConnectors },

  troubles: {
    grants(service, grants: Connectors["grants"]) {
      // All users share this one array, which works because Connectors replaces its list and never
      // changes it in place.
      for (const connectors of everybodys(service)) connectors.grants = grants;
    },
    connectorReturn({ connectAttempts }, wanted: ConnectAttempts["nextReturn"]) {
      // It strikes the next valid answer on the page, whichever user gives it.
      connectAttempts.nextReturn = wanted;
    },
    connectSeconds({ connectAttempts }, seconds: number) {
      // Attempts already open keep their time, as add fixes it. Finish tokens have a lifetime of
      // their own.
      connectAttempts.open.lifetimeMs = seconds * 1000;
    },
    raiseRevisions(service) {
      // A client that loaded the access earlier now names an old revision, and setTool refuses it
      // with "revision_mismatch".
      for (const connectors of everybodys(service)) connectors.raiseRevisions();
    },
    needsReauth(service, connectorRef: string) {
      for (const connectors of everybodys(service)) {
        // Users without this grant are passed over, since setStatus would raise a revision for
        // them all the same. Connecting again later renews the grant under the same reference.
        if (connectors.grants.some((each) => each.connector_ref === connectorRef)) {
          connectors.setStatus(connectorRef, "needs_reauth");
        }
      }
    },
  },
};
