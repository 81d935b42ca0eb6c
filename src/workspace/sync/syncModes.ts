/*
 * Turns stored sync modes into the ones that the user can pick, and into the text keys that
 * describe them. Unknown values never fail; they end up as a default.
 */
import type { SyncOverride, SyncSettings } from "@/core/contract/sync";
import { textKey } from "@/i18n/textKey";

export type UserMode = "auto" | "manual" | "custom";
/** What one project can be set to; "inherit" leaves it to the user's mode. */
export type ProjectMode = "auto" | "manual" | "inherit";

/**
 * Anything but "manual" and "custom" becomes "auto", so modeFooterKey finds a text for any stored
 * value.
 */
export function userMode(stored: SyncSettings["mode"]): UserMode {
  if (stored === "manual") return "manual";
  return stored === "custom" ? "custom" : "auto";
}

export function modeFooterKey(mode: SyncSettings["mode"]): string {
  return {
    auto: textKey("Local and cloud stay the same."),
    manual: textKey("Only syncs when you upload or download."),
    custom: textKey("Set per project or session; the rest follow Auto."),
  }[userMode(mode)];
}

/**
 * Here "custom" or a missing mode means that the project follows the user's mode, not that it is
 * "Auto".
 */
export function overrideKey(mode: SyncOverride["mode"]): string {
  if (mode === "auto") return textKey("Auto");
  return mode === "manual" ? textKey("Manual") : textKey("Follow default");
}
