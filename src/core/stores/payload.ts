const NOTHING: Readonly<Record<string, unknown>> = {};

/** An event's payload, or an empty one when the service sent none. */
export function payloadOf(event: { payload?: unknown }): Readonly<Record<string, unknown>> {
  const { payload } = event;
  return typeof payload === "object" && payload !== null
    ? (payload as Record<string, unknown>)
    : NOTHING;
}

/** The value if it is a text with something in it. */
export function textOf(value: unknown): string | undefined {
  return typeof value === "string" && value !== "" ? value : undefined;
}
