import type { TokenCounts, UsageBucket, UsageReport } from "@/core/contract/usage";

export type ModelUse = TokenCounts & {
  /** Milliseconds since the epoch. */
  at: number;
  model: string;
};

/** The tokens that one user's sessions have used. */
export class Usage {
  private readonly uses: ModelUse[] = [];

  add(...uses: ModelUse[]): void {
    this.uses.push(...uses);
  }

  /** Sums from one time up to, not including, another. */
  byModel(from: number, to: number): UsageReport {
    const used = this.uses.filter(({ at }) => at >= from && at < to);
    const models = new Set(used.map(({ model }) => model));
    const buckets = [...models].map(
      (key): UsageBucket => ({
        key,
        ...totalOf(used.filter(({ model }) => model === key)),
      }),
    );
    return { buckets, total: totalOf(used) };
  }
}

function totalOf(uses: readonly ModelUse[]): TokenCounts {
  const sum = (counter: keyof TokenCounts) =>
    uses.reduce((total, use) => total + (use[counter] ?? 0), 0);
  return {
    input_tokens: sum("input_tokens"),
    output_tokens: sum("output_tokens"),
    cache_read_tokens: sum("cache_read_tokens"),
    cache_creation_tokens: sum("cache_creation_tokens"),
  };
}
