/** Whether something that came as an event has a place in a log. Without one it counts as missing. */
export function hasSeq(event: unknown): boolean {
  return typeof (event as { seq?: unknown } | null | undefined)?.seq === "number";
}
