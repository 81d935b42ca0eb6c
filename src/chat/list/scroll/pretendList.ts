import type { TimelineItem } from "../../rows/timelineItem";
import { ListPlace } from "./listPlace";
import type { Kept } from "./listPlacePort";
import { ListRules, type Written } from "./listRules";
import { BEGINNING, RowHeights, UNSEEN_HEIGHT } from "./rowHeights";

export type PretendRow = {
  readonly key: string;
  readonly kind: TimelineItem["kind"];
  readonly height: number;
  readonly resolved?: boolean;
};

type Options = {
  /** What the phone and the app tell each other is on the way until `pass` is called. */
  isLate?: boolean;
  /** Otherwise it is an iPhone, which also scrolls beyond the list's ends to keep a row in its place. */
  isAndroid?: boolean;
};

/** Stands above the oldest row, as in a session that another one has started. */
const ORIGIN: PretendRow = { key: BEGINNING, kind: "divider", height: 34 };

/** So many rows are always mounted, and others as far from the list's lower edge. */
const NEWEST = 14;
const NEAR = 3000;

/** Between two things that the phone tells or is told. */
const STEP_MS = 4;

/**
 * For tests: a chat's list on a phone, newest row first, with the app's rules. The phone itself keeps a row in
 * its place while others come, and tells the app only afterwards how far it has scrolled and how high the rows
 * are.
 */
export class PretendList {
  readonly rules: ListRules;
  readonly place: ListPlace;
  /** How far the phone has really scrolled. */
  offset = 0;
  private height = 600;
  private isCovered = false;
  private rows: readonly PretendRow[] = [];
  private written: Written | undefined;
  /** What the phone knew that it is to keep when it last got rows. */
  private kept: Kept | undefined;
  private time = 0;
  private timers: readonly { at: number; run: () => void }[] = [];
  private readonly onTheWay: (() => void)[] = [];
  private readonly heights = new RowHeights();
  private readonly mounted = new Set<PretendRow>();

  constructor(
    rows: readonly PretendRow[],
    private readonly options: Options = {},
  ) {
    const now = () => this.time;
    const later = (run: () => void, ms: number) => {
      this.timers = [...this.timers, { at: this.time + ms, run }];
    };
    const list = {
      scrollToOffset: (to: { offset: number }) => this.onTheWay.push(() => this.scroll(to.offset)),
      getScrollableNode() {},
    };
    this.place = new ListPlace({ list: () => list, rows: this.heights, now, later });
    this.rules = new ListRules({
      rows: this.heights,
      place: this.place,
      scroller: { scrollTo() {}, isScrolling: () => false, cancel() {} },
      hiddenAbove: async () => 70,
      seeksFocus: options.isAndroid,
      now,
      later,
    });
    this.heights.measured(BEGINNING, ORIGIN.height);
    this.resize(this.height);
    this.show(() => rows);
  }

  get held(): Kept | undefined {
    return this.rules.held.getState();
  }

  /** How high the lower end of a row stands above the list's lower edge. */
  standing(key: string): number {
    return this.endOf(key) - this.offset;
  }

  /** Whether all of a row shows; a part of a point may be missing. */
  isInSight(key: string): boolean {
    const end = this.standing(key);
    const { height = 0 } = this.rows.find((row) => row.key === key) ?? {};
    return end > -1 && end + height < this.height + 1;
  }

  /** The app renders other rows. */
  show(change: (rows: readonly PretendRow[]) => readonly PretendRow[]): void {
    this.render(change(this.rows));
    this.tell();
  }

  /** Rows come at the newest end. */
  add(...rows: readonly PretendRow[]): void {
    this.show((before) => [...rows, ...before]);
  }

  remove(key: string): void {
    this.show((rows) => rows.filter((row) => row.key !== key));
  }

  /** A row becomes so high. */
  grow(key: string, height: number): void {
    this.show((rows) => rows.map((row) => (row.key === key ? { ...row, height } : row)));
  }

  /** A press opens or closes something in a row by this change. */
  press(key: string, change: () => void): void {
    this.rules.opens(key);
    this.pass();
    change();
    this.pass();
    this.rules.opened();
    this.pass();
  }

  /** The user edits a message, writes into a card, or ends that. */
  write(written: Written | undefined): void {
    this.written = written;
    this.show((rows) => rows);
  }

  /** A height of 0 means that another page covers the list, as only a browser says. */
  resize(height: number, keyboardShown = false): void {
    this.isCovered = height === 0;
    this.onTheWay.push(() => this.rules.resized(height, keyboardShown));
    this.keepPlace(() => {
      if (!this.isCovered) this.height = height;
    });
    // Rows that don't fill the list stretch with it.
    this.onTheWay.push(() => this.rules.contentResized());
    this.tell();
  }

  /** The user draws the list until it is scrolled so far. */
  drag(offset: number): void {
    this.rules.dragged(true);
    this.scroll(offset);
    this.pass();
    this.rules.dragged(false);
  }

  /** The user scrolls it by other means, as a screen reader does; only an iPhone itself goes beyond the ends. */
  scroll(to: number, isFree = false): void {
    const offset = isFree ? to : this.within(to);
    if (offset === this.offset || this.isCovered) return;
    this.offset = offset;
    const { height } = this;
    const content = height - Math.min(0, this.room);
    this.onTheWay.push(() => {
      this.rules.scrolled(offset, height, content);
      this.layOut(this.rows);
    });
  }

  wait(ms: number): void {
    this.time += ms;
    const due = this.timers.filter(({ at }) => at <= this.time);
    this.timers = this.timers.filter((timer) => !due.includes(timer));
    for (const { run } of due.sort((one, other) => one.at - other.at)) run();
  }

  /** So much of what is on the way arrives. */
  pass(most = Number.POSITIVE_INFINITY): void {
    this.renderAnew();
    for (let count = 0; count < most && this.onTheWay.length > 0; count++) {
      this.wait(STEP_MS);
      this.onTheWay.shift()?.();
      this.renderAnew();
    }
  }

  private tell(): void {
    if (!this.options.isLate) this.pass();
  }

  private endOf(key: string | undefined): number {
    const at = this.rows.findIndex((row) => row.key === key);
    // Rows that don't fill the list stand at its upper edge.
    return Math.max(0, this.room) + this.heightOf(at < 0 ? this.rows : this.rows.slice(0, at));
  }

  /** What the rows leave free of the list; less than nothing if it can be scrolled. */
  private get room(): number {
    return this.height - this.heightOf(this.rows) - ORIGIN.height;
  }

  private heightOf(rows: readonly PretendRow[]): number {
    const room = (row: PretendRow) => (this.mounted.has(row) ? row.height : UNSEEN_HEIGHT);
    return rows.reduce((sum, row) => sum + room(row), 0);
  }

  private render(rows: readonly PretendRow[]): void {
    this.layOut(rows);
    this.kept = this.held;
    this.rules.rendered(rows as readonly object[] as readonly TimelineItem[], this.written);
    this.renderAnew();
  }

  private layOut(rows: readonly PretendRow[]): void {
    this.keepPlace(() => {
      const isOther = rows !== this.rows;
      this.rows = rows;
      const come = rows.filter((row, at) => !this.mounted.has(row) && this.isMounted(row, at));
      for (const row of come) {
        this.mounted.add(row);
        this.onTheWay.push(() => this.heights.measured(row.key, row.height));
      }
      if (isOther || come.length > 0) this.onTheWay.push(() => this.rules.contentResized());
    });
  }

  /** Makes a change, after which the phone scrolls as far as the row has moved that it keeps in its place. */
  private keepPlace(change: () => void): void {
    const still = this.chosen();
    const before = this.endOf(still?.key);
    change();
    // For a row that has gone it doesn't scroll.
    const isThere = [...this.rows, ORIGIN].some(({ key }) => key === still?.key);
    const by = isThere ? this.endOf(still?.key) - before : 0;
    this.scroll(this.within(this.offset) + by, !this.options.isAndroid);
  }

  /** Neither a higher list nor one with less in it can be scrolled so far. */
  private within(offset: number): number {
    return Math.max(0, Math.min(offset, -this.room));
  }

  /** The list mounts the newest rows and those near what shows, and leaves room for all others. */
  private isMounted({ key }: PretendRow, at: number): boolean {
    return at < NEWEST || Math.abs(this.standing(key)) < NEAR;
  }

  /** As the phone has to know what it is to keep. */
  private renderAnew(): void {
    if (this.held !== this.kept) this.render(this.rows);
  }

  /** The row whose lower end the phone keeps in its place: the first in sight from the one on that it was told. */
  private chosen(): PretendRow | undefined {
    const { kept, rows } = this;
    if (!kept) return;
    const { key: held, byTop } = kept;
    // The newest row may grow. A row's upper end is the lower one of the row above.
    const at = held === undefined ? 1 : rows.findIndex(({ key }) => key === held);
    const from = [...rows, ORIGIN].slice(byTop ? at + 1 : at);
    return from.find(({ key, height }) => this.endOf(key) + height > this.offset) ?? from.at(-1);
  }
}
