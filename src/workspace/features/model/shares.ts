import type { ProjectShare } from "@/core/contract/preview";
import { ownValue } from "@/core/ownValue";
import { textKey } from "@/i18n/textKey";

/** In the order in which they are offered. */
export const SHARE_SCOPES = ["self", "link", "public"] as const;

export type ShareScope = (typeof SHARE_SCOPES)[number];

const SCOPES = {
  self: textKey("Only me"),
  link: textKey("Anyone with the link"),
  public: textKey("Public"),
};

/** A scope that this app doesn't know is told in the service's own word. */
export const shareScopeKey = (scope = ""): string => ownValue(SCOPES, scope) ?? scope;

/** The share's status, or "expired" as soon as its time is over. */
export function shareState({ status = "", expires_at = "" }: ProjectShare, now: number): string {
  return status === "active" && Date.parse(expires_at) <= now ? "expired" : status;
}

const STATES = {
  active: textKey("Active"),
  paused: textKey("Paused"),
  revoked: textKey("Revoked"),
  expired: textKey("Expired"),
  taken_down: textKey("Taken down"),
};

/** For what `shareState` gives. */
export const shareStatusKey = (state: string): string => ownValue(STATES, state) ?? state;

const DAY = 86_400_000;

/** Days that have begun count. Nothing for a time that can't be read. */
export function daysLeft(expiresAt: string | undefined, now: number): number | undefined {
  const left = Math.ceil((Date.parse(expiresAt ?? "") - now) / DAY);
  return Number.isNaN(left) ? undefined : Math.max(0, left);
}

/** The number of days that somebody typed, if a share can last that long. */
export function validDays(text: string): number | null {
  const typed = text.trim();
  const days = /^\d{1,2}$/.test(typed) ? Number(typed) : 0;
  return days >= 1 && days <= 30 ? days : null;
}
