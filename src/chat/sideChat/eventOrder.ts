import { fieldsOf } from "@/core/contract/outsideData";
import type { SideChatEvent } from "@/core/contract/sideChat";

/** How far the events of the turn that was sent last have come. */
export type SideChatCursor = {
  turn_id: string;
  attempt: number;
  /** -1 before the first event. */
  last_seq: number;
  /** The attempt has ended. */
  finished: boolean;
};

const ENDS: readonly string[] = ["completed", "failed", "stopped"];

/** Nothing when the payload doesn't tell its place in the turn. A service may leave out a 0. */
export function readEvent(payload: unknown): SideChatEvent | undefined {
  const { attempt = 0, seq = 0, ...event } = fieldsOf(payload);
  const isPlaced = typeof attempt === "number" && typeof seq === "number";
  return isPlaced ? ({ ...event, attempt, seq } as SideChatEvent) : undefined;
}

/** "resync": take it, but something before it is missing. */
export function classifyEvent(
  cursor: SideChatCursor | undefined,
  { turn_id, attempt, seq }: SideChatEvent,
): "drop" | "accept" | "resync" {
  if (!cursor || turn_id !== cursor.turn_id || attempt < cursor.attempt) return "drop";
  if (attempt > cursor.attempt) return seq > 0 ? "resync" : "accept";
  if (cursor.finished || seq <= cursor.last_seq) return "drop";
  return seq > cursor.last_seq + 1 ? "resync" : "accept";
}

export function advance(cursor: SideChatCursor, event: SideChatEvent): SideChatCursor {
  const { attempt, seq, kind } = event;
  const before = attempt > cursor.attempt ? -1 : cursor.last_seq;
  return {
    turn_id: cursor.turn_id,
    attempt,
    last_seq: Math.max(seq, before),
    finished: ENDS.includes(kind),
  };
}
