/*
 * Holds the settings of both sites and gives each site routes that read its own.
 */
import type { Subject } from "../subject";
import { siteRoutes } from "./siteRoutes";
import { type SiteName, type SiteSettings, siteSettings } from "./sites";

export const sitesSubject: Subject<{ sites: Record<SiteName, SiteSettings> }> = {
  create: () => ({ sites: { primary: siteSettings(), fallback: siteSettings() } }),

  routes: (service, site) => siteRoutes(service, service.sites[site]),

  troubles: {
    sites({ sites }, wanted: { [Name in SiteName]?: Partial<SiteSettings> }) {
      // Changed in place, because the routes hold this very object. Fields or sites that aren't
      // named stay as they are.
      Object.assign(sites.primary, wanted.primary);
      Object.assign(sites.fallback, wanted.fallback);
    },
  },
};
