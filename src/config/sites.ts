import { buildSettings } from "./buildSettings";

export type SiteId = "primary" | "fallback";
export type EnvName = "test" | "prod";

/** One deployment of the service. Addresses have no trailing slash. */
export type Site = {
  id: SiteId;
  apiBase: string;
  /** The account gateway, which gives out and renews tokens. */
  gatewayBase: string;
  /** The account console, whose pages a sign-in in the browser opens. */
  consoleBase: string;
  clerkPublishableKey: string;
};

/** What sign-in needs of a site. */
export type AuthEnv = {
  /** Stored credentials are kept per name, so both sites of "prod" share them. */
  name: EnvName;
  gatewayBase: string;
  clerkPublishableKey: string;
  workbenchBase: string;
};

export type SitePair = { primary: Site; fallback: Site | null };

/** The build's say in which site a run may use. */
export type SiteInputs = {
  envName?: string;
  isDev: boolean;
  /** Pins the API's address. */
  override?: string;
};

export type SitePlan = { env: EnvName; sites: SitePair; fixedApiBase?: string };

/** The site that this run talks to, and why. */
export type ActiveSite = {
  env: EnvName;
  site: Site;
  apiBase: string;
  authEnv: AuthEnv;
  /** The only candidate; the one that answered; the one for the user's country; none answered. */
  reason: "single" | "probe" | "geo" | "unreachable";
};

const { isDev, environment, apiBase, primary, fallback, test, clerkKey, testClerkKey } =
  buildSettings;

/** Empty in a run against the real service. A development build that names none runs locally. */
export const localService =
  buildSettings.localService || (isDev && !environment && !apiBase ? "http://127.0.0.1:18787" : "");

/** The local service plays the gateway and the console too. */
const localSite: Site = {
  id: "primary",
  apiBase: localService,
  gatewayBase: localService,
  consoleBase: localService,
  clerkPublishableKey: "",
};

export const SITES: Record<EnvName, SitePair> = {
  test: {
    primary: localService
      ? localSite
      : { id: "primary", ...test, clerkPublishableKey: testClerkKey },
    fallback: null,
  },
  prod: {
    primary: { id: "primary", ...primary, clerkPublishableKey: clerkKey },
    fallback: fallback.apiBase
      ? { id: "fallback", ...fallback, clerkPublishableKey: clerkKey }
      : null,
  },
};

export function selectEnvName(envName: string | undefined, isDev: boolean): EnvName {
  const name = envName?.trim().toLowerCase();
  if (name === "test" || name === "staging") return "test";
  if (name === "prod") return "prod";
  return isDev ? "test" : "prod";
}

/** The candidates of a run; a pinned API leaves only the primary site. */
export function sitePlan(inputs: SiteInputs): SitePlan {
  const env = selectEnvName(inputs.envName, inputs.isDev);
  const sites = SITES[env];
  const fixedApiBase = inputs.override?.trim();
  if (!fixedApiBase || fixedApiBase === sites.primary.apiBase) return { env, sites };
  return { env, sites: { primary: sites.primary, fallback: null }, fixedApiBase };
}

export function activeOf(plan: SitePlan, site: Site, reason: ActiveSite["reason"]): ActiveSite {
  const apiBase = plan.fixedApiBase ?? site.apiBase;
  const authEnv: AuthEnv = {
    name: plan.env,
    gatewayBase: site.gatewayBase,
    clerkPublishableKey: site.clerkPublishableKey,
    workbenchBase: apiBase,
  };
  return { env: plan.env, site, apiBase, authEnv, reason };
}

/** The site to go by until one has been chosen. */
export function initialSite(inputs: SiteInputs): ActiveSite {
  const plan = sitePlan(inputs);
  return activeOf(plan, plan.sites.primary, "single");
}

/** Address of the live-event socket. */
export function wsUrl(apiBase: string): string {
  return `${apiBase.replace(/^http/, "ws").replace(/\/$/, "")}/v1/ws`;
}
