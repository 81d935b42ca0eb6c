import type { OnThrown } from "@/core/contained";
import type { LocalAnswer } from "./foldItem";
import type { TimelineIndex } from "./timelineIndex";

/** The note that an edit replaced messages, shown just before the message that replaces them. */
export type SupersededMarker = { key: string; fromSeq: number; newSeq: number; count: number };

/** What folding reads besides a block's events and the carry. */
export type FoldContext = {
  readonly index: TimelineIndex;
  /** In a forked session, the last event copied from its parent. */
  readonly forkLastSeq?: number;
  readonly answers: ReadonlyMap<string, LocalAnswer>;
  /** By the replacing message. */
  readonly foldAt: ReadonlyMap<number, SupersededMarker>;
  /** Which of the events are shown; filled only once an edit is known. */
  readonly presentSeqs: ReadonlySet<number>;
  readonly onThrown: OnThrown;
};
