import { type Entries, entry, type Open } from "./entry";
import type { SubscriptionProviderValues } from "./values/subscriptions";
import type {
  UsageCredentialClassValues,
  UsageGroupByValues,
  UsageSourceValues,
} from "./values/usage";

export type TokenCounts = {
  input_tokens?: number;
  output_tokens?: number;
  cache_read_tokens?: number;
  cache_creation_tokens?: number;
};

export type UsageBucket = TokenCounts & {
  /** The model, the day (YYYY-MM-DD), or whatever else the report is grouped by; absent where unknown. */
  key?: string;
  credential_class?: Open<typeof UsageCredentialClassValues>;
  /** Whose subscription it was, in a report by credential source. */
  provider?: Open<typeof SubscriptionProviderValues>;
  /** The session's, in a report by session. */
  title?: string;
  /** Absent where nothing has a price. */
  cost_usd?: number;
  /** Requests without a price, which `cost_usd` leaves out. */
  uncosted_requests?: number;
};

export type UsageReport = {
  buckets?: readonly UsageBucket[];
  total?: TokenCounts;
  /** When the user's first request ever was. */
  first_at?: string;
};

export const usageCalls = {
  "usage.Query": entry<{
    params: {
      /** ISO 8601; `to` lies just outside. Together they span at most 366 days. */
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
