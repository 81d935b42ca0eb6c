import { useKeepAwake } from "expo-keep-awake";
import { useLate } from "./useLate";

const LONGEST_MS = 60 * 60_000;

/**
 * Keeps the screen on while it is mounted: once a phone locks, it halts the app. After an hour nobody is
 * taken to look on any more; a new `key` begins another one.
 */
export function KeepAwake() {
  return useLate(LONGEST_MS) ? null : <Lock />;
}

function Lock() {
  // Without a tag of its own choosing, none lets the screen go dark for another.
  useKeepAwake(undefined, { suppressDeactivateWarnings: true });
  return null;
}
