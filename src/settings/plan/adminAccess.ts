import type { Environment } from "@/core/contract/lifecycle";
import type { VmAdminStateValues } from "@/core/contract/values/cloudComputer";
import { textKey } from "@/i18n/textKey";

/*
 * The agent's admin rights on the cloud computer. The service keeps the setting; the computer applies
 * it and reports what is in effect.
 */

/** How the setting stands: what the computer reports of it, or what is still missing. */
export type AdminState =
  | (typeof VmAdminStateValues)[number]
  /** There is no computer. */
  | "none"
  | "applying"
  | "unreported";

/** How long after a load the computer's report is read again while a change is being applied. */
const APPLY_POLL_MS = 5000;

/** `awaiting`: a change was saved just now, so that an old failure or silence means nothing yet. */
export function vmAdmState(
  enabled: boolean,
  env: Environment | null | undefined,
  awaiting = false,
): AdminState {
  if (!env) return "none";
  const reported = env.vm_admin_state;
  if (reported === "unsupported") return "unsupported";
  if (reported === "on" || reported === "off") {
    if ((reported === "on") !== enabled) return "applying";
    return enabled ? "on" : "off";
  }
  if (awaiting && (reported === "failed" || !reported)) return "applying";
  return reported === "failed" ? "failed" : "unreported";
}

const SUBTITLES: Readonly<Record<AdminState, string>> = {
  none: textKey("Off"),
  unsupported: textKey("Needs an update · applied at next maintenance"),
  applying: textKey("Applying · usually within a minute"),
  failed: textKey("Couldn’t apply"),
  on: textKey("In effect"),
  off: textKey("Off"),
  unreported: textKey("Hasn’t reported yet"),
};

/** For `t`. */
export const vmAdmSub = (state: AdminState): string => SUBTITLES[state];

export const applyPollDelay = (state: AdminState, loading: boolean): number | null =>
  state === "applying" && !loading ? APPLY_POLL_MS : null;

/** The switch shows a change at once. */
export const vmAdmSwitchValue = (enabled: boolean, saving: boolean | null): boolean =>
  saving ?? enabled;

const SETTLED: Partial<Record<AdminState, string>> = {
  failed: textKey("The cloud computer couldn’t apply the admin access setting"),
  on: textKey("Admin access is on for the cloud computer"),
  off: textKey("Admin access is off"),
};

/** What to tell, for `t`, when a change that was made here has come to its end. */
export const vmAdmSettledToast = (
  previous: AdminState,
  state: AdminState,
  awaiting: boolean,
): string | null => (awaiting && previous === "applying" ? (SETTLED[state] ?? null) : null);

const GIB = 2 ** 30;
const FULL = 0.85;

export type StorageUsage = { used: number; total: number; ratio: number; warn: boolean };

/** How full the disk is, in GB as the plans count them. */
export function storageUsage(storage: Environment["storage"]): StorageUsage | null {
  const { used_bytes: used = 0, total_bytes: total = 0 } = storage ?? {};
  if (!(total > 0)) return null;
  const ratio = Math.min(1, Math.max(0, used / total));
  return {
    used: Math.round((used / GIB) * 10) / 10,
    total: Math.round(total / GIB),
    ratio,
    warn: ratio >= FULL,
  };
}

export const envOnline = (env: Environment | null | undefined): boolean => env?.state === "running";
