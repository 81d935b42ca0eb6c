import { type Empty, type Entries, entry, type Open } from "./entry";
import type { EnvironmentStateValues } from "./values/cloudComputer";

/** The user's cloud computer. */
export type Environment = {
  environment_id: string;
  state?: Open<typeof EnvironmentStateValues>;
  /** Where it stands: the region's id, and its name for the user. */
  region?: string;
  region_display?: string;
  /** Its own public address. */
  egress_ip?: string;
  storage?: { used_bytes?: number; total_bytes?: number };
};

export const lifecycleCalls = {
  /** "NOT_FOUND" when the user has no cloud computer. */
  "lifecycle.GetEnvironment": entry<{ params: Empty; reply: Environment }>("environment_id"),
} satisfies Entries;
