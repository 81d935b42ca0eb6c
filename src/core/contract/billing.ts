import { type Entries, entry, type Open } from "./entry";
import type { PlusStateValues } from "./values/billing";

/** The paid plan. */
export type PlusPlan = { state?: Open<typeof PlusStateValues> };

export const billingCalls = {
  "billing.GetSubscription": entry<{
    params: { workspace_id?: string };
    reply: { plus?: PlusPlan };
  }>(),
} satisfies Entries;
