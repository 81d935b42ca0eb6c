import { currentSite } from "./activeSite";
import { buildSettings } from "./buildSettings";
import { type ActiveSite, localService, SITES } from "./sites";

export type SiteLinks = { terms: string; privacy: string; docs: string };

/** Scheme and host of an address, without its path. */
const originOf = (address: string) => address.match(/^[a-z][a-z\d+.-]*:\/\/[^/?#]*/i)?.[0] ?? "";

/** The legal pages stand beside each site's account gateway; there is one documentation for all. */
export function siteLinks(active: ActiveSite | null = currentSite()): SiteLinks {
  const origin = originOf((active?.site ?? SITES.prod.primary).gatewayBase);
  return {
    terms: `${origin}/legal/terms`,
    privacy: `${origin}/legal/privacy`,
    docs: `${buildSettings.docsBase || localService}/cn`,
  };
}
