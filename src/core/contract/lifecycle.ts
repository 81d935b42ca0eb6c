import { type Empty, type Entries, entry, type Open } from "./entry";
import type {
  EnvironmentStateValues,
  ProvisionPhaseValues,
  VmAdminStateValues,
} from "./values/cloudComputer";

/** The user's cloud computer. */
export type Environment = {
  environment_id: string;
  state?: Open<typeof EnvironmentStateValues>;
  /** How far its setup is. */
  provision_phase?: Open<typeof ProvisionPhaseValues>;
  /** Where it stands: the region's id, and its name for the user. */
  region?: string;
  region_display?: string;
  /** The region's id among those of "lifecycle.ListGeos". */
  geo?: string;
  /** Its own public address. */
  egress_ip?: string;
  storage?: { used_bytes?: number; total_bytes?: number };
  /** What came of the setting `vm_admin_enabled`, as the computer last reported it, and when. */
  vm_admin_state?: Open<typeof VmAdminStateValues>;
  vm_admin_reported_at?: string;
};

/** A region in which cloud computers stand. */
export type Geo = { geo_id: string; country_code?: string; display_name?: string };

export const lifecycleCalls = {
  /** "NOT_FOUND" when the user has no cloud computer. */
  "lifecycle.GetEnvironment": entry<{ params: Empty; reply: Environment }>("environment_id"),
  "lifecycle.ListGeos": entry<{
    params: { os_family?: string; size_tier?: string };
    reply: { geos?: readonly Geo[] };
  }>(),
} satisfies Entries;
