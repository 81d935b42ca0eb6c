/** Milliseconds since the epoch of a time text from the service; an absent or unreadable one is no time. */
export function parseTime(text: unknown): number | undefined {
  if (typeof text !== "string") return undefined;
  const ms = Date.parse(text);
  return Number.isNaN(ms) ? undefined : ms;
}
