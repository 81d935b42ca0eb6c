import type { SessionEvent } from "@/core/contract/session";
import { TURN_END } from "@/core/stores/turnEnd";
import { hiddenAutoResume } from "../text/messageIds";
import type { BlockCarry } from "./blockCarry";
import { isReplaced } from "./supersededRanges";

/** Whether the event begins a new block: a message between turns, or a second start of a turn. */
export function opensBlock(
  event: SessionEvent,
  carry: Pick<BlockCarry, "turnOpen">,
  turnStarted: boolean,
): boolean {
  const { type, payload } = event;
  if (!payload || isReplaced(event)) return false;
  if (type === "status") return turnStarted && payload.status === "turn_started";
  return (
    type === "message" && !carry.turnOpen && payload.role === "user" && !hiddenAutoResume(payload)
  );
}

/**
 * Work may be reported before the start of the turn that it belongs to. Returns where such events
 * begin at the end of a block, behind the end of its own turn, or -1.
 */
export function leadingSteps(events: readonly SessionEvent[]): number {
  let start = events.length;
  let works = false;
  for (; start > 0; start--) {
    const type = events[start - 1]?.type;
    if (type === "tool" || type === "thinking" || type === "plan") works = true;
    else if (type !== "step") break;
  }
  const before = events[start - 1];
  return works && before && endsTurn(before) ? start : -1;
}

export function endsTurn(event: SessionEvent): boolean {
  return event.type === "status" && TURN_END.has(event.payload?.status);
}

/** Cuts events into blocks. The first event never opens one, so a block may be cut again alone. */
export function cutBlocks(
  events: readonly SessionEvent[],
  turnOpen: boolean,
): (readonly SessionEvent[])[] {
  const blocks: (readonly SessionEvent[])[] = [];
  const turn = { turnOpen };
  let turnStarted = false;
  let from = 0;
  for (let at = 0; at < events.length; at++) {
    const event = events[at] as SessionEvent;
    if (at > from && opensBlock(event, turn, turnStarted)) {
      const closed = events.slice(from, at);
      const lead = event.type === "status" && !turn.turnOpen ? leadingSteps(closed) : -1;
      blocks.push(lead > 0 ? closed.slice(0, lead) : closed);
      from = lead > 0 ? from + lead : at;
      turnStarted = false;
    }
    if (event.type !== "status") continue;
    if (event.payload?.status === "turn_started" && !isReplaced(event)) {
      turn.turnOpen = true;
      turnStarted = true;
    } else if (endsTurn(event)) {
      turn.turnOpen = false;
    }
  }
  if (from < events.length) blocks.push(from === 0 ? events : events.slice(from));
  return blocks;
}
