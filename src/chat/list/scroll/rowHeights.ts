import type { TimelineItem } from "../../rows/timelineItem";

/**
 * The estimated height of a row that hasn't been measured. Steps, which are many, are one line
 * each.
 */
const UNSEEN_HEIGHT = 100;
const STEP_HEIGHT = 36;

type Place = { length: number; offset: number; index: number };

/** Where rows stand in the list, by the heights measured so far. */
export class RowHeights {
  private readonly heights = new Map<string, number>();
  private data: readonly TimelineItem[] | undefined;
  /** Where each row of `data` begins, and where the last one ends. */
  private starts = new Float64Array(1);

  measured(key: string, height: number): void {
    const known = this.heights.get(key);
    // In a browser every row of a covered list has shrunk to nothing.
    if (known === height || (known !== undefined && height === 0)) return;
    this.heights.set(key, height);
    this.data = undefined;
  }

  /** `before` is the room in front of the first row. */
  place(data: readonly TimelineItem[], index: number, before = 0): Place {
    if (data !== this.data) this.read(data);
    const start = this.starts[index] ?? 0;
    return { length: (this.starts[index + 1] ?? start) - start, offset: before + start, index };
  }

  private read(data: readonly TimelineItem[]): void {
    if (this.starts.length <= data.length) this.starts = new Float64Array(data.length * 2 + 1);
    let at = 0;
    data.forEach((item, index) => {
      at += this.heights.get(item.key) ?? (isStep(item) ? STEP_HEIGHT : UNSEEN_HEIGHT);
      this.starts[index + 1] = at;
    });
    this.data = data;
  }
}

const isStep = ({ kind }: TimelineItem) =>
  kind === "actionGroup" || kind === "thinking" || kind === "subagent";
