import type { TokenCounts, UsageReport } from "@/core/contract/usage";
import { nextMidnight } from "@/core/days";
import { vendorMark } from "@/design/icons/marks";
import { textKey } from "@/i18n/textKey";

export type UsageSlice = { label: string; share: number };

export type VendorMark = NonNullable<ReturnType<typeof vendorMark>>;

export type UsageSummary = {
  tokens: number;
  models: number;
  /** The two largest models by name, and what is left as "Other", for `t`. */
  mix: readonly UsageSlice[];
};

const NAMED_SLICES = 2;

export function usageToday(report: UsageReport): UsageSummary {
  const used = usedModels(report);
  const tokens = used.reduce((sum, { count }) => sum + count, 0) || tokenCount(report.total);
  if (used.length === 0) return { tokens, models: 0, mix: [] };
  const share = (models: typeof used) => models.reduce((sum, { count }) => sum + count, 0) / tokens;
  const mix = used
    .slice(0, NAMED_SLICES)
    .map((model) => ({ label: model.name || textKey("Unknown"), share: share([model]) }));
  const rest = share(used.slice(NAMED_SLICES));
  if (rest > 0) mix.push({ label: textKey("Other"), share: rest });
  return { tokens, models: used.length, mix };
}

/** The marks of the vendors whose models did the most. */
export function usageMarks(report: UsageReport, most = 3): VendorMark[] {
  const totals = new Map<VendorMark, number>();
  for (const { name, count } of usedModels(report)) {
    const mark = modelNameMark(name);
    if (mark) totals.set(mark, (totals.get(mark) ?? 0) + count);
  }
  return [...totals]
    .sort(([, a], [, b]) => b - a)
    .slice(0, most)
    .map(([mark]) => mark);
}

/** Model names carry their vendor or family as one of their words: "anthropic/claude-sonnet-5". */
export function modelNameMark(name: string): VendorMark | undefined {
  for (const word of name.split(/[/\-_.:\s]+/)) {
    const mark = vendorMark(word);
    if (mark) return mark;
  }
  return undefined;
}

function usedModels({ buckets = [] }: UsageReport) {
  return buckets
    .map((bucket) => ({ name: bucket.key ?? "", count: tokenCount(bucket) }))
    .filter(({ count }) => count > 0)
    .sort((a, b) => b.count - a.count);
}

function tokenCount(counts: TokenCounts = {}): number {
  return (
    (counts.input_tokens ?? 0) +
    (counts.output_tokens ?? 0) +
    (counts.cache_read_tokens ?? 0) +
    (counts.cache_creation_tokens ?? 0)
  );
}

/** From the device's last midnight to its next one, as the service reads times. */
export function todayRange(now: number): { from: string; to: string } {
  const midnight = new Date(now).setHours(0, 0, 0, 0);
  return { from: new Date(midnight).toISOString(), to: new Date(nextMidnight(now)).toISOString() };
}
