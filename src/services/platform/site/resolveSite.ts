import type { ActiveSite, Site, SiteId, SitePair } from "@/config/sites";
import type { HealthProbe } from "./healthProbe";

/** The site of the last decision that rests on an answer. */
export type SiteMemory = {
  load(): Promise<SiteId | undefined>;
  save(id: SiteId): Promise<void>;
};

export type SiteResolution = {
  site: Site;
  reason: ActiveSite["reason"];
  /** The last country that a probe reported. */
  country?: string;
  /** One text for each probe, for diagnostics. */
  trace: string[];
  /** The sites that were asked, in order, each time anew. */
  probed: SiteId[];
};

type ResolveOptions = {
  sites: SitePair;
  probe: HealthProbe;
  memory: SiteMemory;
  /** The device seems to be in mainland China. */
  mainland: boolean;
  /** The clock that the probe goes by. */
  now: () => number;
  /** For the whole decision. */
  budgetMs?: number;
  /** For the first site asked, when nothing points to mainland China. */
  firstProbeMs?: number;
  log?: (text: string) => void;
};

const RESOLVE_BUDGET_MS = 8000;
const FIRST_PROBE_NO_HINT_MS = 3000;

/**
 * Decides which of the two sites a run talks to: the second one for callers from mainland China, the
 * primary for all others, and whichever answers when only one does. Never fails.
 */
export async function resolveSite({
  sites: { primary, fallback },
  probe,
  memory,
  mainland,
  now,
  budgetMs = RESOLVE_BUDGET_MS,
  firstProbeMs = FIRST_PROBE_NO_HINT_MS,
  log,
}: ResolveOptions): Promise<SiteResolution> {
  const trace: string[] = [];
  const probed: SiteId[] = [];
  if (!fallback) return { site: primary, reason: "single", trace, probed };

  const deadline = now() + budgetMs;
  let country: string | undefined;

  /** `inside` and `outside` mean mainland China and stay false when no country was reported. */
  async function ask(site: Site, limitMs = budgetMs) {
    probed.push(site.id);
    const result = await probe(site, Math.min(deadline, now() + limitMs));
    const reported = result.ok ? result.country : undefined;
    country = reported ?? country;
    const outcome = result.ok ? ["ok", ...(reported ? [reported] : [])].join("/") : result.error;
    trace.push(`${site.id}=${outcome}`);
    return {
      ok: result.ok,
      inside: reported === "CN",
      outside: reported !== undefined && reported !== "CN",
    };
  }

  async function choose(site: Site, reason: "probe" | "geo"): Promise<SiteResolution> {
    await memory.save(site.id).catch((error: unknown) => {
      log?.(`[site] 记住站点失败：${error instanceof Error ? error.name : "error"}`);
    });
    return { site, reason, country, trace, probed };
  }

  const remembered = await memory.load().catch(() => undefined);

  /** Nothing is remembered of it, so that the next start decides afresh. */
  const unreachable = (): SiteResolution => ({
    site: remembered === "primary" ? primary : fallback,
    reason: "unreachable",
    country,
    trace,
    probed,
  });

  const primaryIfReachable = async () =>
    (await ask(primary)).ok ? choose(primary, "probe") : unreachable();

  /** The second site answered, but the caller belongs to the primary one if that can be reached. */
  const primaryIfWell = async (reason: "probe" | "geo") => {
    const main = await ask(primary);
    return choose(main.ok && !main.inside ? primary : fallback, reason);
  };

  if (mainland || remembered === "fallback") {
    const second = await ask(fallback);
    if (!second.ok) return primaryIfReachable();
    if (second.outside) return primaryIfWell("geo");
    return choose(fallback, second.inside ? "geo" : "probe");
  }

  if (remembered === "primary") {
    const main = await ask(primary, firstProbeMs);
    if (main.ok && !main.inside) return choose(primary, "probe");
    const second = await ask(fallback);
    if (!second.ok) return main.ok ? choose(primary, "probe") : unreachable();
    if (!main.ok) return choose(fallback, "probe");
    return choose(second.outside ? primary : fallback, "geo");
  }

  const second = await ask(fallback, firstProbeMs);
  if (!second.ok) return primaryIfReachable();
  if (second.inside) return choose(fallback, "geo");
  if (second.outside) return primaryIfWell("geo");
  log?.("[site] 备用站点 /healthz 没返回地区（X-WB-Country），按无线索回主站点");
  return primaryIfWell("probe");
}
