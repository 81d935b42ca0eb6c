import { isRecord } from "@/core/contract/outsideData";
import type { SessionEvent } from "@/core/contract/session";

type Check = (value: unknown) => boolean;

const text: Check = (value) => typeof value === "string";
const absentOr = (check: Check, value: unknown) =>
  value === undefined || value === null || check(value);
const recordWith =
  (field: string, check: Check): Check =>
  (value) =>
    isRecord(value) && absentOr(check, value[field]);
const listOf =
  (check: Check): Check =>
  (value) =>
    Array.isArray(value) && value.every(check);

/** By type of event: the fields that are taken apart on the way to a row, and not just handed on. */
const FIELDS = new Map<string, Readonly<Record<string, Check>>>([
  ["message", { text, attachments: listOf(recordWith("ref", text)) }],
  ["thinking", { text }],
  ["tool", { tool: text }],
  ["step", { title: text }],
  ["status", { egress_guard: recordWith("targets", listOf(recordWith("addr", text))) }],
]);

/**
 * The event without fields that hold something else than they should; the same event when all is
 * well. An event stays in the log for good, so one that can't be folded would cost the session its
 * rows at every opening.
 */
export function readableEvent(event: SessionEvent): SessionEvent {
  const checks = FIELDS.get(event.type);
  let { payload } = event;
  if (!checks || !payload) return event;
  for (const field in checks) {
    if (absentOr(checks[field] as Check, payload[field])) continue;
    const { [field]: _unreadable, ...rest } = payload;
    payload = rest;
  }
  return payload === event.payload ? event : { ...event, payload };
}
