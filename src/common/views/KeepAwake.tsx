import { useKeepAwake } from "expo-keep-awake";

/** Keeps the screen on while it is mounted: once a phone locks, it halts the app. */
export function KeepAwake() {
  // Without a tag of its own choosing, none lets the screen go dark for another.
  useKeepAwake(undefined, { suppressDeactivateWarnings: true });
  return null;
}
