import type { TimelineItem } from "../../rows/timelineItem";

/**
 * The estimated height of a row that hasn't been measured. Steps, which are many, are one line
 * each.
 */
export const UNSEEN_HEIGHT = 100;
const STEP_HEIGHT = 36;

/** In place of a row's key: what stands above the oldest one. */
export const BEGINNING = "beginning";

/** How high the two ends of a row stand above the list's lower edge. */
export type Ends = { top: number; end: number };

type Place = { length: number; offset: number; index: number };

/** Where rows stand in the list, by the heights measured so far. */
export class RowHeights {
  /** What the list shows since its last render. */
  shown: readonly TimelineItem[] = [];
  /** How high the list itself is. Rows that don't fill it stand at its upper edge. */
  height = 0;
  private readonly heights = new Map<string, number>();
  private data: readonly TimelineItem[] | undefined;
  /** Where each row of `data` begins, and where the last one ends. */
  private starts = new Float64Array(1);

  /** `before` is the room in front of the first row. */
  constructor(readonly before = 0) {}

  measured(key: string, height: number): void {
    const known = this.heights.get(key);
    // In a browser every row of a covered list has shrunk to nothing.
    if (known === height || (known !== undefined && height === 0)) return;
    this.heights.set(key, height);
    this.data = undefined;
  }

  place(data: readonly TimelineItem[], index: number): Place {
    if (data !== this.data) this.read(data);
    const start = this.starts[index] ?? 0;
    return { length: (this.starts[index + 1] ?? start) - start, offset: start, index };
  }

  /** Negative when the list doesn't show the row. */
  indexOf = (key: string): number => this.shown.findIndex((item) => item.key === key);

  placeOf(key: string): Place | undefined {
    const index = this.indexOf(key);
    return index < 0 ? undefined : this.place(this.shown, index);
  }

  /** Whether it is known where a row ends, and not guessed. */
  isMeasured(key: string): boolean {
    return this.shown.slice(0, this.indexOf(key)).every((row) => this.heights.has(row.key));
  }

  /** How far the list can be scrolled. */
  get furthest(): number {
    return Math.max(0, this.excess);
  }

  /** When the list is scrolled so far from its newest end. */
  endsOf(key: string, scrolled: number): Ends | undefined {
    const place = this.placeOf(key);
    const free = Math.max(0, -this.excess);
    const end = free + (place?.offset ?? 0) - scrolled;
    return place && { top: end + place.length, end };
  }

  /** How much higher its content is than the list. */
  private get excess(): number {
    const { offset } = this.place(this.shown, this.shown.length);
    return offset + (this.heights.get(BEGINNING) ?? 0) - this.height;
  }

  private read(data: readonly TimelineItem[]): void {
    if (this.starts.length <= data.length) this.starts = new Float64Array(data.length * 2 + 1);
    let at = this.before;
    this.starts[0] = at;
    data.forEach((item, index) => {
      at += this.heights.get(item.key) ?? (isStep(item) ? STEP_HEIGHT : UNSEEN_HEIGHT);
      this.starts[index + 1] = at;
    });
    this.data = data;
  }
}

const isStep = ({ kind }: TimelineItem) =>
  kind === "actionGroup" || kind === "thinking" || kind === "subagent";
