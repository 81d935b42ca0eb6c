import { type Entries, entry, type Open } from "./entry";
import type { UsageGroupByValues, UsageSourceValues } from "./values/usage";

export type TokenCounts = {
  input_tokens?: number;
  output_tokens?: number;
  cache_read_tokens?: number;
  cache_creation_tokens?: number;
};

/** `key` is the model, the day or whatever else the report is grouped by. */
export type UsageBucket = TokenCounts & { key: string };

export type UsageReport = { buckets?: readonly UsageBucket[]; total?: TokenCounts };

export const usageCalls = {
  "usage.Query": entry<{
    params: {
      /** ISO 8601; `to` lies just outside. */
      from?: string;
      to?: string;
      group_by?: Open<typeof UsageGroupByValues>;
      sources?: readonly Open<typeof UsageSourceValues>[];
      /** The time zone whose days count. */
      tz?: string;
    };
    reply: UsageReport;
  }>(),
} satisfies Entries;
