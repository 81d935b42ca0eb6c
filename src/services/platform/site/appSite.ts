import { hostOf } from "@/config/hosts";
import { type ActiveSite, activeOf, type SiteInputs, sitePlan } from "@/config/sites";
import type { KvStorage, Scheduler } from "@/core/ports";
import { platformScheduler } from "../scheduler";
import { createHealthProbe, type HealthProbe, type ProbeFetch } from "./healthProbe";
import { type LocalHints, mainlandHint } from "./mainlandHint";
import { resolveSite, type SiteMemory } from "./resolveSite";

/** The remembered site, one for each environment. */
export function storageSiteMemory(storage: KvStorage, env: string): SiteMemory {
  const key = `site.${env}`;
  return {
    async load() {
      const site = (await storage.get<{ site?: unknown } | null>("prefs", key))?.site;
      return site === "primary" || site === "fallback" ? site : undefined;
    },
    save: (site) => storage.set("prefs", key, { site, savedAt: new Date().toISOString() }),
  };
}

type AppSiteOptions = {
  storage: KvStorage;
  hints: LocalHints;
  scheduler?: Scheduler;
  fetch?: ProbeFetch;
  probe?: HealthProbe;
  budgetMs?: number;
  log?: (text: string) => void;
};

/** The site that this run talks to. Without a second candidate nothing is asked or stored. */
export async function resolveAppSite(
  inputs: SiteInputs,
  {
    storage,
    hints,
    scheduler = platformScheduler,
    fetch = (url, init) => globalThis.fetch(url, init),
    probe = createHealthProbe(fetch, scheduler),
    budgetMs,
    log,
  }: AppSiteOptions,
): Promise<ActiveSite> {
  const plan = sitePlan(inputs);
  const { site, reason, country, trace } = await resolveSite({
    sites: plan.sites,
    probe,
    memory: storageSiteMemory(storage, plan.env),
    // Where the device is counts only if there are two sites to choose from.
    mainland: plan.sites.fallback !== null && mainlandHint(hints),
    now: scheduler.now,
    budgetMs,
    log,
  });
  if (trace.length > 0) {
    const where = country ? `，地区 ${country}` : "";
    log?.(`[site] ${hostOf(site.apiBase)}（${reason}${where}；${trace.join("，")}）`);
  }
  return activeOf(plan, site, reason);
}
