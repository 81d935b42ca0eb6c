import type { SessionEvent } from "@/core/contract/session";
import { FORK_DIVIDER } from "../fold/forkDivider";
import type { TimelineBlock } from "../fold/timelineBlock";
import { TimelineDeriver, type TimelineDeriverOptions } from "../fold/timelineDeriver";
import { blockRows } from "./blockRows";
import type { DisplayRow, DividerRow } from "./displayRow";
import { rowKey } from "./rowKey";
import { sameData } from "./sameData";

/** Ends the list of a forked session in which nothing has happened yet. */
const TRAILING_DIVIDER: DividerRow = {
  ...FORK_DIVIDER,
  key: rowKey("fork", FORK_DIVIDER.kind, FORK_DIVIDER.key),
  turnId: "fork",
};

/**
 * Keeps the rows of one session while events arrive. Rows are made only for blocks that changed,
 * and a row that comes out equal to the one before it stays the same object.
 */
export class RowsDeriver {
  private readonly timeline: TimelineDeriver;
  private readonly forked: boolean;
  private started = false;
  /** As of the latest pass: the blocks, and the rows of each by its first event. */
  private known: readonly TimelineBlock[] = [];
  private rowsOf = new Map<number, DisplayRow[]>();

  /** `current`: rows of the same session from an earlier deriver, whose objects are kept as well. */
  constructor(
    options: TimelineDeriverOptions = {},
    private current: readonly DisplayRow[] = [],
  ) {
    this.timeline = new TimelineDeriver(options);
    this.forked = options.forkLastSeq !== undefined;
    for (const row of current) {
      const firstSeq = Number(row.turnId);
      const rows = this.rowsOf.get(firstSeq);
      if (rows) rows.push(row);
      else this.rowsOf.set(firstSeq, [row]);
    }
  }

  get blocks(): readonly TimelineBlock[] {
    return this.timeline.blocks;
  }

  /** The last event taken, 0 without any. Those up to it can't be appended any more. */
  get maxSeq(): number {
    return this.timeline.maxSeq;
  }

  get lastFolded(): number {
    return this.timeline.lastFolded;
  }

  /** The same list until an append reports a change. */
  get rows(): readonly DisplayRow[] {
    return this.current;
  }

  /** Takes events in order and tells whether the rows changed. */
  append(events: readonly SessionEvent[]): boolean {
    this.timeline.append(events);
    const rows = this.derive();
    if (sameElements(rows, this.current)) return false;
    this.current = rows;
    return true;
  }

  private derive(): readonly DisplayRow[] {
    const { blocks, carry, index } = this.timeline;
    const unchanged = commonStart(blocks, this.known);
    if (this.started && unchanged === blocks.length && unchanged === this.known.length) {
      return this.current;
    }
    this.started = true;
    const rowsOf = new Map<number, DisplayRow[]>();
    const rows: DisplayRow[] = [];
    blocks.forEach((block, position) => {
      const before = this.rowsOf.get(block.firstSeq);
      const own =
        before && this.known[position] === block
          ? before
          : keepEqual(blockRows(block, index), before);
      rowsOf.set(block.firstSeq, own);
      for (const row of own) rows.push(row);
    });
    this.known = blocks;
    this.rowsOf = rowsOf;
    if (this.forked && !carry.divided) rows.push(TRAILING_DIVIDER);
    return rows;
  }
}

/** Puts the earlier row in the place of each that came out equal to it. */
function keepEqual(rows: DisplayRow[], before: readonly DisplayRow[] | undefined): DisplayRow[] {
  if (!before) return rows;
  const byKey = new Map(before.map((row) => [row.key, row]));
  return rows.map((row) => {
    const old = byKey.get(row.key);
    return old && sameData(old, row) ? old : row;
  });
}

function commonStart<T>(a: readonly T[], b: readonly T[]): number {
  let length = 0;
  while (length < a.length && length < b.length && a[length] === b[length]) length++;
  return length;
}

function sameElements<T>(a: readonly T[], b: readonly T[]): boolean {
  return a === b || (a.length === b.length && commonStart(a, b) === a.length);
}
