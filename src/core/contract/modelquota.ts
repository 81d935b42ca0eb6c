import { type Empty, type Entries, entry, type Open } from "./entry";
import type { ManagedQuotaStateValues, ManagedQuotaStatusValues } from "./values/managedQuota";

/** What the plan has left for models. */
export type ManagedQuota = {
  enabled?: boolean;
  state?: Open<typeof ManagedQuotaStateValues>;
  status?: Open<typeof ManagedQuotaStatusValues>;
  resets_at?: string;
};

export const modelquotaCalls = {
  "modelquota.GetManagedQuota": entry<{ params: Empty; reply: ManagedQuota }>(),
} satisfies Entries;
