import { IGNORE_THROWN, type OnThrown } from "@/core/contained";
import type { SessionEvent } from "@/core/contract/session";
import { hasSeq } from "@/core/hasSeq";
import { type BlockCarry, INITIAL_CARRY, sameCarry } from "./blockCarry";
import { cutBlocks } from "./blockCut";
import { continueBlock, type FoldedBlock, foldBlock } from "./foldBlock";
import type { FoldContext, SupersededMarker } from "./foldContext";
import type { FoldItem, LocalAnswer } from "./foldItem";
import { IndexFailure, indexEvents } from "./indexEvents";
import { readableEvent } from "./readableEvent";
import {
  isReplaced,
  type SupersededRange,
  supersededRanges,
  withReplaced,
} from "./supersededRanges";
import type { TimelineBlock } from "./timelineBlock";
import { createTimelineIndex, type TimelineIndex } from "./timelineIndex";

export type TimelineDeriverOptions = {
  /** In a forked session, the last event copied from its parent. */
  forkLastSeq?: number;
  /** Answers to approvals that only this client knows yet. */
  answers?: ReadonlyMap<string, LocalAnswer>;
  /** Hears of events that threw, maybe more than once of the same. */
  onThrown?: OnThrown;
  /** In place of `readableEvent`. Tests let wrong values through, to see that a throw is contained. */
  read?: (event: SessionEvent) => SessionEvent;
};

/**
 * Keeps a session's log folded into blocks while events arrive. An append costs what it changes:
 * blocks whose input stays the same are kept, as the same objects.
 *
 * It takes events only at the end of the log. Whoever has older ones begins anew.
 */
export class TimelineDeriver {
  /** Always a new list when anything in it changed. */
  blocks: readonly TimelineBlock[] = [];
  index: TimelineIndex = createTimelineIndex();
  /** How many blocks the latest append folded. */
  lastFolded = 0;

  /** All events, those that an edit replaced as well. */
  private readonly accepted: SessionEvent[] = [];
  private readonly ranges: SupersededRange[] = [];
  private foldAt = new Map<number, SupersededMarker>();
  /** The replacing messages that are there. */
  private presentSeqs = new Set<number>();
  /** Events that threw while they were indexed. They keep their place, and say nothing. */
  private readonly silenced = new Set<number>();
  private allItems?: readonly FoldItem[];
  private readonly onThrown: OnThrown;

  constructor(private readonly options: TimelineDeriverOptions = {}) {
    this.onThrown = options.onThrown ?? IGNORE_THROWN;
  }

  /** The state after the last block. */
  get carry(): BlockCarry {
    return this.blocks.at(-1)?.carryOut ?? INITIAL_CARRY;
  }

  /** The last event taken, whether it shows or not. */
  get maxSeq(): number {
    return this.accepted.at(-1)?.seq ?? 0;
  }

  get items(): readonly FoldItem[] {
    this.allItems ??= this.blocks.flatMap((block) => block.items);
    return this.allItems;
  }

  /** Takes events in order; those without a number, or at or below the last one, are left out. */
  append(events: readonly SessionEvent[]): void {
    this.lastFolded = 0;
    const { read = readableEvent } = this.options;
    const held = this.accepted.length;
    let lastSeq = this.maxSeq;
    for (const event of events) {
      if (!hasSeq(event) || event.seq <= lastSeq) continue;
      lastSeq = event.seq;
      this.accepted.push(read(event));
    }
    const fresh = this.accepted.slice(held);
    if (fresh.length === 0) return;

    const ranges = supersededRanges(fresh);
    this.ranges.push(...ranges);
    if (ranges.some((range) => this.hidesShown(range))) {
      // Whether an event throws may depend on those before it, and some of them are gone now.
      this.silenced.clear();
      this.rebuild();
    } else if (!this.show(fresh)) {
      this.rebuild();
    }
  }

  /** Folds everything anew, since the index can't forget an event that was replaced or threw. */
  private rebuild(): void {
    do {
      this.blocks = [];
      this.index = createTimelineIndex();
      this.foldAt = new Map();
      this.presentSeqs = new Set();
    } while (!this.show(this.accepted));
  }

  /** False when an event spoiled the index. That event is silenced, and all must be folded anew. */
  private show(events: readonly SessionEvent[]): boolean {
    let told = withReplaced(events, this.ranges);
    if (this.silenced.size > 0) {
      told = told.map((event) => (this.silenced.has(event.seq) ? silent(event) : event));
    }
    let marks: number[];
    try {
      marks = indexEvents(this.index, told);
    } catch (error) {
      if (!(error instanceof IndexFailure) || this.silenced.has(error.seq)) throw error;
      this.silenced.add(error.seq);
      this.onThrown(`indexing event ${error.seq}`, error.thrown);
      return false;
    }
    if (this.ranges.length > 0) this.placeMarkers(told, marks);
    // Of what an edit replaced, blocks need only the ends of turns and runs.
    const folded = told.filter((event) => !isReplaced(event) || event.type === "status");
    this.refold(folded, this.byPosition(marks));
    return true;
  }

  /** Whether the edit replaced events that stand in blocks by now. */
  private hidesShown({ from, to, markerSeq }: SupersededRange): boolean {
    for (let at = Math.max(0, this.blockOf(from)); at < this.blocks.length; at++) {
      for (const event of this.blocks[at]?.events ?? []) {
        const { seq } = event;
        if (seq >= to) return false;
        if (seq >= from && seq !== markerSeq && !isReplaced(event)) return true;
      }
    }
    return false;
  }

  /**
   * The note about an edit stands at the replacing message once that is there, and until then at
   * the status that told of the edit. Either may come first.
   */
  private placeMarkers(events: readonly SessionEvent[], marks: number[]): void {
    const seqs = new Set(events.filter((event) => !isReplaced(event)).map(({ seq }) => seq));
    for (const { from, to, count, markerSeq } of this.ranges) {
      if (seqs.has(markerSeq)) {
        this.foldAt.set(to, { key: `sup${markerSeq}`, fromSeq: from, newSeq: to, count });
      } else if (!seqs.has(to)) {
        continue;
      }
      if (!seqs.has(to) && !this.isShown(to)) continue;
      this.presentSeqs.add(to);
      marks.push(to, markerSeq);
    }
  }

  private isShown(seq: number): boolean {
    const block = this.blocks[this.blockOf(seq)];
    return block?.events.some((event) => event.seq === seq && !isReplaced(event)) ?? false;
  }

  /** The marked events that stand in blocks by now, by the position of their block. */
  private byPosition(marks: readonly number[]): ReadonlyMap<number, ReadonlySet<number>> {
    const found = new Map<number, Set<number>>();
    if (this.blocks.length === 0) return found;
    const reached = this.blocks.at(-1)?.events.at(-1)?.seq ?? 0;
    for (const seq of marks) {
      if (seq > reached) continue;
      const position = this.blockOf(seq);
      const seqs = found.get(position);
      if (seqs) seqs.add(seq);
      else if (position >= 0) found.set(position, new Set([seq]));
    }
    return found;
  }

  /** Position of the last block that begins at or before the event, or -1. */
  private blockOf(seq: number): number {
    let low = 0;
    let high = this.blocks.length;
    while (low < high) {
      const middle = (low + high) >> 1;
      if ((this.blocks[middle] as TimelineBlock).firstSeq <= seq) low = middle + 1;
      else high = middle;
    }
    return low - 1;
  }

  /**
   * Where blocks begin depends on events alone, and only the last block can still change its end:
   * so earlier ones are folded again where they stand, as far as a changed carry reaches.
   */
  private refold(
    added: readonly SessionEvent[],
    marked: ReadonlyMap<number, ReadonlySet<number>>,
  ): void {
    const lastPosition = this.blocks.length - 1;
    const next = this.blocks.slice(0, Math.max(0, lastPosition));
    let from = next.length;
    for (const position of marked.keys()) from = Math.min(from, position);
    let carry = next[from - 1]?.carryOut ?? INITIAL_CARRY;
    for (let position = from; position < lastPosition; position++) {
      const old = next[position] as TimelineBlock;
      const block = this.fold(old.events, carry, old, marked.get(position));
      next[position] = block;
      carry = block.carryOut;
    }
    const last = this.blocks[lastPosition];
    const events = last ? last.events.concat(added) : added;
    for (const part of cutBlocks(events, carry.turnOpen)) {
      const old = part[0] === last?.events[0] ? last : undefined;
      const block = this.fold(part, carry, old, marked.get(lastPosition));
      next.push(block);
      carry = block.carryOut;
    }
    this.blocks = next;
    this.allItems = undefined;
  }

  /** `old` began with the same event; it stays if nothing changed for it, or is taken further. */
  private fold(
    events: readonly SessionEvent[],
    carryIn: BlockCarry,
    old: TimelineBlock | undefined,
    marked: ReadonlySet<number> = NO_SEQS,
  ): TimelineBlock {
    const context: FoldContext = {
      index: this.index,
      forkLastSeq: this.options.forkLastSeq,
      answers: this.options.answers ?? NO_ANSWERS,
      foldAt: this.foldAt,
      presentSeqs: this.presentSeqs,
      onThrown: this.onThrown,
    };
    const grown = events.length - (old?.events.length ?? 0);
    let folded: FoldedBlock | undefined;
    if (old && grown >= 0 && sameCarry(old.carryIn, carryIn)) {
      if (grown === 0 && marked.size === 0) return old;
      folded = continueBlock(old, events.slice(old.events.length), marked, context);
    }
    this.lastFolded += 1;
    const { items, carry, turnIdx } = folded ?? foldBlock(events, carryIn, context);
    return { firstSeq: events[0]?.seq ?? 0, events, carryIn, carryOut: carry, items, turnIdx };
  }
}

const silent = (event: SessionEvent): SessionEvent => ({ ...event, type: "", payload: {} });

const NO_SEQS: ReadonlySet<number> = new Set();
const NO_ANSWERS: ReadonlyMap<string, LocalAnswer> = new Map();
