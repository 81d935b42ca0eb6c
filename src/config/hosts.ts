import { SITES, type Site } from "./sites";

/** The host of an address in lower case, with its port; empty when the address names none. */
export function hostOf(address: string): string {
  return /^[a-z][a-z\d+.-]*:\/\/([^/?#]*)/i.exec(address)?.[1]?.toLowerCase() ?? "";
}

const withoutPort = (host: string) => host.toLowerCase().replace(/:\d+$/, "");
const hostsOf = ({ apiBase, consoleBase, gatewayBase }: Site) => ({
  api: withoutPort(hostOf(apiBase)),
  console: withoutPort(hostOf(consoleBase)),
  gateway: withoutPort(hostOf(gatewayBase)),
});

const brand = hostsOf(SITES.prod.primary);
/** Absent in a build that knows one site only. */
const mainland = SITES.prod.fallback ? hostsOf(SITES.prod.fallback) : undefined;

/** Hosts of the main site, each with the one that stands in for it in mainland China. */
export const MAINLAND_HOST_ALIASES: ReadonlyMap<string, string> = new Map(
  mainland && [
    [brand.api, mainland.api],
    [brand.console, mainland.console],
    [brand.gateway, mainland.gateway],
    [`gateway.${brand.gateway}`, mainland.gateway],
    [`update.${brand.api}`, `update.${mainland.api}`],
  ],
);

/** The main site's own domain. A local run knows none, and an empty one would be found in every address. */
export const SITE_DOMAIN = brand.gateway || "corvane.invalid";

/** The service's model gateway, which speaks for many vendors. */
export const MODEL_GATEWAY = `https://gateway.${SITE_DOMAIN}/v1`;

const isWithin = (host: string, domain: string) => `.${host}`.endsWith(`.${domain}`);

/** The domain that all hosts of the second site share; empty when they share none. */
function mainlandDomain(): string {
  let domain = mainland?.api ?? "";
  while (domain && !Object.values(mainland ?? {}).every((host) => isWithin(host, domain))) {
    domain = domain.split(".").slice(1).join(".");
  }
  return domain;
}
const MAINLAND_DOMAIN = mainlandDomain();

export function isMainlandSiteHost(host: string): boolean {
  return MAINLAND_DOMAIN !== "" && isWithin(withoutPort(host), MAINLAND_DOMAIN);
}

/** A link as people should see it on the site with this API host. */
export function siteUrl(link: string, siteHost: string): string {
  if (!isMainlandSiteHost(siteHost)) return link;
  const [, host = "", rest = ""] = /^https:\/\/([a-z\d.-]+)([/?#].*)?$/is.exec(link) ?? [];
  const counterpart = MAINLAND_HOST_ALIASES.get(host.toLowerCase());
  return counterpart ? `https://${counterpart}${rest}` : link;
}

/** The host itself and, when it is the API's of one site, that of the other. */
export function sameSiteHosts(host: string): string[] {
  const name = host.toLowerCase();
  const pair = mainland ? [brand.api, mainland.api] : [];
  return pair.includes(name) ? [name, ...pair.filter((other) => other !== name)] : [name];
}
