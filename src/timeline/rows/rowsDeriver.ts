import type { SessionEvent } from "@/core/contract/session";
import { FORK_DIVIDER } from "../fold/forkDivider";
import type { TimelineBlock } from "../fold/timelineBlock";
import { TimelineDeriver, type TimelineDeriverOptions } from "../fold/timelineDeriver";
import { blockRows, type MadeRows } from "./blockRows";
import type { DisplayRow, DividerRow } from "./displayRow";
import { rowKey } from "./rowKey";
import { sameData } from "./sameData";

/** Ends the list of a forked session in which nothing has happened yet. */
const TRAILING_DIVIDER: DividerRow = {
  ...FORK_DIVIDER,
  key: rowKey("fork", FORK_DIVIDER.kind, FORK_DIVIDER.key),
  turnId: "fork",
};

/** What was made of a block; without the block itself when an earlier deriver made it. */
type DerivedBlock = {
  firstSeq: number;
  block?: TimelineBlock;
  rows: readonly DisplayRow[];
  /** Where its rows begin in the whole list. */
  start: number;
};

/**
 * Keeps the rows of one session while events arrive. Rows are made only for blocks that changed,
 * and a row that comes out equal to the one before it stays the same object.
 */
export class RowsDeriver {
  private readonly timeline: TimelineDeriver;
  private readonly forked: boolean;
  private derived: readonly DerivedBlock[];
  /** Of the block gone over last: mostly the one that still grows. */
  private readonly made: MadeRows = { items: [], rows: [] };

  /** `current`: rows of the same session from an earlier deriver, whose objects are kept as well. */
  constructor(
    private readonly options: TimelineDeriverOptions = {},
    private current: readonly DisplayRow[] = [],
  ) {
    this.timeline = new TimelineDeriver(options);
    this.forked = options.forkLastSeq !== undefined;
    this.derived = byTurn(current);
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
    const { blocks, carry, index } = this.timeline;
    const before = this.derived;
    let same = 0;
    while (same < blocks.length && blocks[same] === before[same]?.block) same++;
    if (same > 0 && same === blocks.length && same === before.length) return false;

    const derived = before.slice(0, same);
    const last = derived.at(-1);
    const unchanged = last ? last.start + last.rows.length : 0;
    const rows = this.current.slice(0, unchanged);
    let at = same;
    for (const block of blocks.slice(same)) {
      const { firstSeq } = block;
      while (at < before.length && (before[at]?.firstSeq ?? 0) < firstSeq) at++;
      const known = before[at]?.firstSeq === firstSeq ? before[at] : undefined;
      const own =
        known?.block === block
          ? known.rows
          : keepEqual(blockRows(block, index, this.made, this.options.onThrown), known?.rows);
      derived.push({ firstSeq, block, rows: own, start: rows.length });
      for (const row of own) rows.push(row);
    }
    if (this.forked && !carry.divided) rows.push(TRAILING_DIVIDER);
    this.derived = derived;
    if (sameFrom(unchanged, rows, this.current)) return false;
    this.current = rows;
    return true;
  }
}

function byTurn(rows: readonly DisplayRow[]): DerivedBlock[] {
  const turns: DerivedBlock[] = [];
  let from = 0;
  rows.forEach((row, at) => {
    if (row.turnId === rows[at + 1]?.turnId) return;
    turns.push({ firstSeq: Number(row.turnId), rows: rows.slice(from, at + 1), start: from });
    from = at + 1;
  });
  return turns;
}

/** Puts the earlier row in the place of each that came out equal to it. */
function keepEqual(rows: DisplayRow[], before: readonly DisplayRow[] | undefined): DisplayRow[] {
  if (!before) return rows;
  let byKey: Map<string, DisplayRow> | undefined;
  const known = (row: DisplayRow, at: number) => {
    if (before[at]?.key === row.key) return before[at];
    byKey ??= new Map(before.map((old) => [old.key, old]));
    return byKey.get(row.key);
  };
  return rows.map((row, at) => {
    const old = known(row, at);
    return old && sameData(old, row) ? old : row;
  });
}

function sameFrom<T>(start: number, a: readonly T[], b: readonly T[]): boolean {
  if (a.length !== b.length) return false;
  for (let at = start; at < a.length; at++) if (a[at] !== b[at]) return false;
  return true;
}
