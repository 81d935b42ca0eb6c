import type { UsageBucket } from "@/core/contract/usage";
import { bucketSize, nextDay, type UsageRange, ymd } from "./usageDays";

/** Tokens and what they cost. */
export type UsageCounts = {
  tokens: number;
  /** In millionths of a dollar. Null where nothing has a price, which is not the same as 0. */
  cost: number | null;
  /** Requests without a price, which `cost` leaves out. */
  uncosted: number;
};

/** What was used with one source or model, or in one session. */
export type UsageRow = UsageCounts & {
  /** Empty where the service doesn't know. */
  key: string;
  provider?: string;
  /** The class of the credential: "platform", "byok" or "subscription". */
  credential?: string;
  title?: string;
};

/** `date` is as in "2026-03-05". */
export type UsageDay = UsageCounts & { date: string };

/** One bar, from its first day to its last. */
export type UsageChartBucket = UsageCounts & { start: string; end: string };

export type UsageMetric = "tokens" | "cost";

export function rowOf(bucket: UsageBucket): UsageRow {
  const { key = "", provider, credential_class, title } = bucket;
  const { input_tokens = 0, output_tokens = 0 } = bucket;
  return {
    key,
    ...(provider ? { provider } : {}),
    ...(credential_class ? { credential: credential_class } : {}),
    ...(title ? { title } : {}),
    tokens: input_tokens + output_tokens,
    cost: micros(bucket.cost_usd),
    uncosted: bucket.uncosted_requests ?? 0,
  };
}

/** Dollars in millionths; null for what is no amount. */
export function micros(dollars: number | null | undefined): number | null {
  return typeof dollars === "number" && Number.isFinite(dollars) ? Math.round(dollars * 1e6) : null;
}

/** A cost that nobody knows adds nothing, and two of them are still unknown. */
export function sumCost(a: number | null, b: number | null): number | null {
  if (a === null) return b;
  return b === null ? a : a + b;
}

const add = (a: UsageCounts, b: UsageCounts): UsageCounts => ({
  tokens: a.tokens + b.tokens,
  cost: sumCost(a.cost, b.cost),
  uncosted: a.uncosted + b.uncosted,
});

const NOTHING: UsageCounts = { tokens: 0, cost: null, uncosted: 0 };

/** Its cost is null where no part has one, also where there are no parts. */
export const sumCounts = (parts: readonly UsageCounts[]): UsageCounts => parts.reduce(add, NOTHING);

/** What tells two rows of a list apart. */
export const rowId = ({ key, credential = "", provider = "" }: UsageRow) =>
  JSON.stringify([key, credential, provider]);

/** Joins the answers for several windows, the largest rows first. */
export function mergeRows(
  lists: readonly (readonly UsageBucket[])[],
  order: UsageMetric = "tokens",
): UsageRow[] {
  const merged = new Map<string, UsageRow>();
  for (const row of lists.flat().map(rowOf)) {
    const before = merged.get(rowId(row));
    merged.set(rowId(row), before ? { ...row, ...before, ...add(before, row) } : row);
  }
  const rank = (row: UsageRow) => (order === "cost" ? (row.cost ?? -1) : row.tokens);
  return [...merged.values()].sort((a, b) => rank(b) - rank(a));
}

/** Every day from one midnight up to another; one without usage costs 0. */
export function fillDays(
  lists: readonly (readonly UsageBucket[])[],
  from: number,
  to: number,
): UsageDay[] {
  const used = new Map<string, UsageCounts>();
  for (const row of lists.flat().map(rowOf)) {
    used.set(row.key, add(used.get(row.key) ?? NOTHING, row));
  }
  const days: UsageDay[] = [];
  for (let at = from; at < to; at = nextDay(at)) {
    const date = ymd(at);
    const { tokens = 0, cost = 0, uncosted = 0 } = used.get(date) ?? {};
    days.push({ date, tokens, cost, uncosted });
  }
  return days;
}

/** The days by the bars that stand for them; the last may have fewer than the others. */
export function chartBuckets(days: readonly UsageDay[], range: UsageRange): UsageChartBucket[] {
  const size = bucketSize(range);
  const bars: UsageChartBucket[] = [];
  for (let at = 0; at < days.length; at += size) {
    const slice = days.slice(at, at + size);
    const { tokens, uncosted } = sumCounts(slice);
    const [first, last] = [slice[0]?.date ?? "", slice.at(-1)?.date ?? ""];
    bars.push({ start: first, end: last, tokens, cost: totalCost(slice), uncosted });
  }
  return bars;
}

/** Only days with tokens count: 0 where there are none, null where none of them has a price. */
export function totalCost(days: readonly UsageDay[]): number | null {
  const used = days.filter(({ tokens }) => tokens > 0);
  return used.length === 0 ? 0 : sumCounts(used).cost;
}

export const metricOf = ({ tokens, cost }: UsageCounts, metric: UsageMetric): number =>
  metric === "cost" ? (cost ?? 0) : tokens;

/**
 * How many rows of each list are drawn when so many are in all. A list begins only once the one before
 * it is complete, so that further rows come below whatever is being read.
 */
export const drawnRows = (lists: readonly (readonly UsageRow[])[], most: number): number[] =>
  lists.map((_, at) => Math.max(0, most - lists.slice(0, at).flat().length));

export const nonEmpty = (rows: readonly UsageRow[]) =>
  rows.filter(({ tokens, cost }) => tokens > 0 || (cost ?? 0) > 0);
