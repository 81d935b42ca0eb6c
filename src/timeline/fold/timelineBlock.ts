import type { SessionEvent } from "@/core/contract/session";
import type { BlockCarry } from "./blockCarry";
import type { FoldItem } from "./foldItem";

/**
 * The events that are folded together, roughly a message of the user and the turn that answers it.
 * A block never changes, and stays the same object while what it was folded from does: whatever is
 * derived from a block may be kept by its identity.
 */
export type TimelineBlock = {
  /** Of its first event; tells the block from every other, also after it was folded again. */
  readonly firstSeq: number;
  /** In order, never empty. */
  readonly events: readonly SessionEvent[];
  readonly carryIn: BlockCarry;
  readonly carryOut: BlockCarry;
  readonly items: readonly FoldItem[];
  /** Where the turn item of a turn that began in this block stands, or -1. */
  readonly turnIdx: number;
};

/** The event with the number, of events in order. */
export function eventAt(events: readonly SessionEvent[], seq: number): SessionEvent | undefined {
  let low = 0;
  let high = events.length;
  while (low < high) {
    const middle = (low + high) >> 1;
    if ((events[middle]?.seq ?? seq) < seq) low = middle + 1;
    else high = middle;
  }
  return events[low]?.seq === seq ? events[low] : undefined;
}
