import { useKeepAwake } from "expo-keep-awake";
import { useLate } from "./useLate";

const LONGEST_MS = 60 * 60_000;

/**
 * Keeps the screen on while it is `on`: once a phone locks, it halts the app. An hour after it was mounted
 * nobody is taken to look on any more, however often it was off meanwhile; a new `key` begins another hour.
 */
export function KeepAwake({ on = true }: { on?: boolean }) {
  return useLate(LONGEST_MS) || !on ? null : <Lock />;
}

function Lock() {
  // Without a tag of its own choosing, none lets the screen go dark for another.
  useKeepAwake(undefined, { suppressDeactivateWarnings: true });
  return null;
}
