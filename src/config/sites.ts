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
  /** The API's address in development, unless an environment is named. */
  mockBase: string;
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

const { localService, primary, fallback, test, clerkKey, testClerkKey } = buildSettings;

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

export function authEnvOf(name: EnvName, site: Site): AuthEnv {
  const { gatewayBase, clerkPublishableKey, apiBase } = site;
  return { name, gatewayBase, clerkPublishableKey, workbenchBase: apiBase };
}

export const AUTH_ENVS: Readonly<Record<EnvName, AuthEnv>> = {
  test: authEnvOf("test", SITES.test.primary),
  prod: authEnvOf("prod", SITES.prod.primary),
};

export function selectAuthEnv(envName: string | undefined, isDev: boolean): AuthEnv {
  const name = envName?.trim().toLowerCase();
  if (name === "test" || name === "staging") return AUTH_ENVS.test;
  if (name === "prod") return AUTH_ENVS.prod;
  return isDev ? AUTH_ENVS.test : AUTH_ENVS.prod;
}

export function selectWorkbenchBase({ override, envName, isDev, mockBase }: SiteInputs): string {
  const pinned = override?.trim();
  if (pinned) return pinned;
  if (isDev && !envName?.trim()) return mockBase;
  return selectAuthEnv(envName, isDev).workbenchBase;
}

/** The candidates of a run; a pinned API leaves only the primary site. */
export function sitePlan(inputs: SiteInputs): SitePlan {
  const env = selectAuthEnv(inputs.envName, inputs.isDev).name;
  const sites = SITES[env];
  const apiBase = selectWorkbenchBase(inputs);
  if (apiBase === sites.primary.apiBase) return { env, sites };
  return { env, sites: { primary: sites.primary, fallback: null }, fixedApiBase: apiBase };
}

export function activeOf(plan: SitePlan, site: Site, reason: ActiveSite["reason"]): ActiveSite {
  const apiBase = plan.fixedApiBase ?? site.apiBase;
  const authEnv = { ...authEnvOf(plan.env, site), workbenchBase: apiBase };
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
