import type { Entry } from "../contract/entry";
import { isRecord, jsonOf } from "../contract/outsideData";

/** Undefined when the text is no JSON; an empty body counts as an empty record. */
export const parseBody = (text: string): unknown => (text === "" ? {} : jsonOf(text));

/**
 * The record in the body of a successful reply, as its entry wants it: to every reader null is absent,
 * a whole body of null too. Undefined when the body is no record, or lacks one of the fields that the
 * caller needs.
 */
export function readReply(
  text: string,
  { needs, keepsNulls }: Pick<Entry, "needs" | "keepsNulls">,
): object | undefined {
  const body = parseBody(text);
  const reply = body === null ? {} : body;
  if (!isRecord(reply)) return undefined;
  if (!keepsNulls) dropNulls(reply);
  return needs.every((field) => (reply[field] ?? "") !== "") ? reply : undefined;
}

/** A copy as other replies are read. */
export function withoutNulls<T extends object>(record: T): T {
  const copy: T = JSON.parse(JSON.stringify(record));
  dropNulls(copy);
  return copy;
}

/** In place, as nobody else has seen the value yet. */
function dropNulls(value: unknown): void {
  if (Array.isArray(value)) {
    let kept = 0;
    for (const item of value) {
      if (item === null) continue;
      dropNulls(item);
      value[kept++] = item;
    }
    value.length = kept;
  } else if (isRecord(value)) {
    for (const field of Object.keys(value)) {
      // An event's payload stays as it came, so that it equals the same event from the socket.
      if (field === "payload") continue;
      if (value[field] === null) delete value[field];
      else dropNulls(value[field]);
    }
  }
}
