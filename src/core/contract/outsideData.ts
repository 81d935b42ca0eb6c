/** Reading data from outside (the network, storage, an agent's tools), whose type nobody vouches for. */

const NOTHING: Readonly<Record<string, unknown>> = {};

export function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === "object" && value !== null && !Array.isArray(value);
}

/** The fields of a record; none when it is something else. */
export function fieldsOf(value: unknown): Readonly<Record<string, unknown>> {
  return isRecord(value) ? value : NOTHING;
}

/** The value if it is a text with something in it. */
export function textOf(value: unknown): string | undefined {
  return typeof value === "string" && value !== "" ? value : undefined;
}

/** What a text says in JSON; nothing when it is no JSON. */
export function jsonOf(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

/** Empty for whatever is no text. */
export function trimmedText(value: unknown): string {
  return typeof value === "string" ? value.trim() : "";
}
