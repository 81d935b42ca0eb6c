import type { UsageSourceValues } from "@/core/contract/values/usage";

/** What counts as the user's own usage: all but what the service does by itself. */
export const USER_SOURCES: readonly (typeof UsageSourceValues)[number][] = [
  "session",
  "schedule",
  "side_chat",
  "assistant",
  "compact",
];

/** The device's time zone by its IANA name; nothing where the platform names none. */
export function userTimeZone(): string | undefined {
  try {
    return Intl.DateTimeFormat().resolvedOptions().timeZone || undefined;
  } catch {
    return undefined;
  }
}
