import { currentSite } from "./activeSite";
import { BRAND } from "./brand";
import { hostOf, sameSiteHosts, siteUrl } from "./hosts";
import type { ActiveSite } from "./sites";

/** One of the brand's links as it reads on a site. */
export function siteLink(link: string, active: ActiveSite | null = currentSite()): string {
  return active ? siteUrl(link, hostOf(active.site.apiBase)) : link;
}

/** Legal pages and documentation, as the site in use shows them. */
export function siteLinks(active: ActiveSite | null = currentSite()) {
  const { terms, privacy, docs } = BRAND.links;
  return {
    terms: siteLink(terms, active),
    privacy: siteLink(privacy, active),
    docs: siteLink(docs, active),
  };
}

export function sameSiteHostsNow(): string[] {
  const active = currentSite();
  return active ? sameSiteHosts(hostOf(active.site.apiBase)) : [];
}
