import type { TokenCounts, UsageBucket, UsageReport } from "@/core/contract/usage";
import type { UsageCredentialClassValues, UsageSourceValues } from "@/core/contract/values/usage";
import { isoTime } from "../clock";

/** One request to a model. */
export type Use = TokenCounts & {
  /** Milliseconds since the epoch. */
  at: number;
  model: string;
  /** What asked for it; a session unless said otherwise. */
  source?: (typeof UsageSourceValues)[number];
  session_id?: string;
  /** Who pays; the service's own models unless said otherwise. */
  credential_class?: (typeof UsageCredentialClassValues)[number];
  /** Whose subscription it was. */
  provider?: string;
  /** A subscription isn't billed by the request, so it has none. */
  cost_usd?: number;
  /** 1 if it is billed, at a price that the service doesn't know. */
  uncosted_requests?: number;
};

/** What a report counts together: the fields of its bucket beside the counts. */
export type GroupOf = (use: Use) => Omit<UsageBucket, keyof typeof COUNTERS>;

const COUNTERS = {
  input_tokens: 0,
  output_tokens: 0,
  cache_read_tokens: 0,
  cache_creation_tokens: 0,
  cost_usd: 0,
  uncosted_requests: 0,
};

type Counts = { [Counter in keyof typeof COUNTERS]?: number };

/** What one user's sessions have used. */
export class Usage {
  all: readonly Use[] = [];

  add(...uses: Use[]): void {
    this.all = [...this.all, ...uses];
  }

  /** Sums from one time up to, not including, another. */
  report(from: number, to: number, groupOf: GroupOf): UsageReport {
    const buckets = new Map<string, UsageBucket>();
    const total: Counts = {};
    let first = Number.POSITIVE_INFINITY;
    for (const use of this.all) {
      first = Math.min(first, use.at);
      if (use.at < from || use.at >= to) continue;
      const group = groupOf(use);
      const id = JSON.stringify(group);
      const bucket = buckets.get(id) ?? { ...group };
      buckets.set(id, bucket);
      count(bucket, use);
      count(total, use);
    }
    return {
      buckets: [...buckets.values()],
      total,
      first_at: this.all.length > 0 ? isoTime(first) : undefined,
    };
  }
}

/** What no request has stays absent: it isn't known, and not 0. */
function count(sum: Counts, use: Use): void {
  for (const counter of Object.keys(COUNTERS) as (keyof Counts)[]) {
    const more = use[counter];
    if (more !== undefined) sum[counter] = (sum[counter] ?? 0) + more;
  }
}

/** Dollars for a million tokens. */
const PRICES: Readonly<Record<string, number>> = {
  "claude-sonnet-5": 4,
  "claude-opus-5": 12,
  "claude-haiku-5": 1,
  "gpt-6": 5,
  "gpt-6-mini": 0.8,
  "gemini-3-pro": 3,
  "deepseek-v4": 0.4,
};

/** Adds what a request costs, if it is billed. */
export function priced(use: Use): Use {
  if (use.credential_class === "subscription") return use;
  const price = PRICES[use.model];
  if (price === undefined) return { ...use, uncosted_requests: 1 };
  const tokens = (use.input_tokens ?? 0) + (use.output_tokens ?? 0);
  return { ...use, cost_usd: (tokens * price) / 1e6 };
}
