import { formatTime } from "@/common/format/times";
import type { HarnessManifest, ModelChoiceGroup, RateWindow } from "@/core/contract/catalog";
import { weekdayMsg } from "@/core/days";
import { textKey } from "@/i18n/textKey";
import type { Translator } from "@/i18n/translator";

/** The spans of time that get a ring, in this order. */
const RING_KINDS = [
  { kind: "five_hour", label: textKey("Current session") },
  { kind: "seven_day", label: textKey("Weekly") },
] as const;

/** From this many percent left, a ring warns. */
const RING_WARN_LEFT = 20;

export type UsageRing = {
  kind: (typeof RING_KINDS)[number]["kind"];
  /** For `t`. */
  label: string;
  /** Whole percents; both are absent when the provider doesn't say. */
  used?: number;
  left?: number;
  warn: boolean;
  resetsAt?: string;
};

/** The harnesses that the provider's subscriptions can pay for. */
export const harnessesFor = (manifests: readonly HarnessManifest[], provider = "") =>
  manifests
    .filter(
      ({ status, capabilities }) =>
        status === "published" && capabilities?.subscription_providers?.includes(provider),
    )
    .map(({ harness }) => harness);

/** How much of the account is used, from whichever of its groups tells. */
export const windowsOf = (groups: readonly ModelChoiceGroup[], accountId: string) =>
  groups.find(
    ({ source, source_ref, rate_windows }) =>
      source === "user_subscription" && source_ref === accountId && rate_windows?.length,
  )?.rate_windows ?? [];

export function usageRings(windows: readonly RateWindow[], now: number): UsageRing[] {
  return RING_KINDS.flatMap(({ kind, label }): UsageRing[] => {
    const window = windows.find((one) => one.kind === kind);
    const resetsAt = window?.resets_at;
    if (!window || (resetsAt && Date.parse(resetsAt) <= now)) return [];
    const used = usedOf(window);
    if (used === undefined) {
      return [{ kind, label, warn: window.status !== "allowed", resetsAt }];
    }
    const left = 100 - used;
    return [{ kind, label, used, left, warn: left <= RING_WARN_LEFT, resetsAt }];
  });
}

function usedOf({ used_percent, status }: RateWindow): number | undefined {
  if (used_percent === undefined) return status === "rejected" ? 100 : undefined;
  return Math.min(100, Math.max(0, Math.round(used_percent)));
}

const MINUTES_A_DAY = 24 * 60;

/** When a window begins anew: in hours and minutes, from a day on by weekday and time. */
export function resetWhen(
  resetsAt: string | undefined,
  now: number,
  { tf, zhEn }: Translator,
): string {
  const at = Date.parse(resetsAt ?? "");
  if (Number.isNaN(at)) return "";
  const minutes = Math.max(0, Math.ceil((at - now) / 60_000));
  if (minutes >= MINUTES_A_DAY) return `${zhEn(weekdayMsg(at))} ${formatTime(at)}`;
  const h = Math.floor(minutes / 60);
  const m = minutes % 60;
  return h > 0 ? tf("in {h}h {m}m", { h, m }) : tf("in {m}m", { m });
}
