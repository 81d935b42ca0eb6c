import { createStore, type StoreApi } from "zustand/vanilla";
import { nextFollowing } from "./following";
import type { IndexScroller, ListedRow } from "./indexScroller";
import type { RowHeights } from "./rowHeights";

/** What the user writes into: the row of an edited message, by its key, or a card's field. */
export type Writing =
  | string
  | {
      /** How far it has to come down to be in sight; 0 if it is. */
      hiddenAbove(): Promise<number>;
    };

type Ports = {
  rows: Pick<RowHeights, "shown" | "indexOf" | "placeOf" | "keyAt">;
  scroller: IndexScroller;
  /** At once, unless `animated`. */
  scrollTo(offset: number, animated?: boolean): void;
  /** Whether the row is still mounted. Absent where the list keeps its place by itself. */
  holds?(key: string): boolean;
};

/** A row and how far below the list's top it stands. */
type Held = { key: string; fromTop: number };

/** From further away than this, the list jumps to its newest end without animation. */
const FAR = 2000;
/** Every on-screen keyboard is at least this high; notices and a longer draft are not. */
const KEYBOARD_HEIGHT = 150;
/** At offset 0 a browser doesn't anchor the scroll position, so new rows would push a field away. */
const ANCHORED = 1;

/**
 * Where the chat's list stands, and where it goes when its rows, its height or what the user does
 * change. Offsets count from the newest end, which the list follows until the user scrolls away, and
 * again once they are back.
 */
export class ListPosition {
  /** Whether the user has left the list at its newest end. */
  readonly isAtEnd: StoreApi<boolean> = createStore<boolean>()(() => true);
  private offset = 0;
  private height = 0;
  private dragging = false;
  /** How high all rows are together. */
  private content = 0;
  /** The same, as it was when another screen came to cover this one. */
  private contentBefore: number | undefined;
  private writing: Writing | undefined;
  private pressed: Held | undefined;

  constructor(private readonly ports: Ports) {}

  /**
   * While the user writes, the list stays where it is, and brings that back into sight when a keyboard
   * takes half of it.
   */
  write(writing: Writing | undefined): void {
    const begins = writing && !this.writing;
    this.writing = writing;
    if (begins && this.offset < ANCHORED) this.ports.scrollTo(ANCHORED);
  }

  dragged(dragging: boolean): void {
    this.dragging = dragging;
    // A drag by the user overrides a scroll that is under way.
    if (dragging) this.ports.scroller.cancel();
  }

  /** Whether what moves on the screen at this moment moves because the user scrolls. */
  isUserScrolling = (): boolean => this.dragging;

  resized(height: number): void {
    // A browser lays out no covered screen.
    if (height === 0) {
      this.contentBefore = this.content;
      return;
    }
    const lost = this.height - height;
    this.height = height;
    if (lost > 0) this.showWriting();
    this.keepPlace(lost);
  }

  scrolled(offset: number, height: number): void {
    // Of a covered screen a browser may report the end as a scroll.
    if (height === 0) return;
    this.offset = offset;
    // A scroll to the end may have been under way when the user began to write.
    if (this.writing && !this.dragging && offset < ANCHORED) this.ports.scrollTo(ANCHORED);
    if (!this.ports.scroller.isScrolling()) this.follow(offset, this.dragging);
  }

  contentResized(height: number): void {
    if (height > 0) this.content = height;
    if (this.isFollowing && !this.dragging) this.ports.scrollTo(0);
  }

  /** A press on this row is about to add or remove others: it stays under the finger. */
  hold(key: string): void {
    this.pressed = this.standing(key);
  }

  /** The list has been rendered with these rows. */
  rendered(data: RowHeights["shown"]): void {
    const { rows, holds } = this.ports;
    const { pressed } = this;
    this.pressed = undefined;
    const isRead = !this.isFollowing && this.contentBefore === undefined;
    const top =
      holds && isRead && data !== rows.shown ? rows.keyAt(this.offset + this.height) : undefined;
    const read = top === undefined ? undefined : this.standing(top);
    rows.shown = data;
    if (pressed) {
      const offset = this.offsetFor(pressed);
      if (offset !== undefined) this.moveTo(offset);
    } else if (read && !holds?.(read.key)) this.returnTo(read);
  }

  toEnd(): void {
    const { scroller, scrollTo } = this.ports;
    this.isAtEnd.setState(true, true);
    scroller.cancel();
    if (this.offset > FAR) scroller.scrollTo({ index: () => 0 });
    else scrollTo(0, true);
  }

  /** Calls `found` when the list has got there. */
  toRow(key: string, found?: () => void): void {
    const row = this.listed(key);
    if (row.index() < 0) return;
    this.isAtEnd.setState(false, true);
    this.ports.scroller.scrollTo(row, found);
  }

  private get isFollowing(): boolean {
    return this.isAtEnd.getState() && !this.writing;
  }

  private follow(offset: number, dragging: boolean): void {
    this.isAtEnd.setState((before) => nextFollowing(before, offset, dragging), true);
  }

  private listed(key: string): ListedRow {
    return { key, index: () => this.ports.rows.indexOf(key) };
  }

  private standing(key: string): Held | undefined {
    const place = this.ports.rows.placeOf(key);
    return place && { key, fromTop: this.offset + this.height - place.offset - place.length };
  }

  /** Where the list has to be for the row to stand there again. */
  private offsetFor({ key, fromTop }: Held): number | undefined {
    const place = this.ports.rows.placeOf(key);
    return place && Math.max(0, place.offset + place.length + fromTop - this.height);
  }

  /** At once, as if the user had scrolled there. */
  private moveTo(offset: number): void {
    this.ports.scroller.cancel();
    this.isAtEnd.setState(nextFollowing(true, offset, true), true);
    this.ports.scrollTo(offset);
  }

  /**
   * So many rows came at once that the list has unmounted what somebody was reading, by which a browser
   * would have anchored it.
   */
  private returnTo(read: Held): void {
    const offset = this.offsetFor(read);
    if (offset === undefined) return;
    // More rows may come before the list tells of the scroll.
    this.offset = offset;
    if (this.dragging) this.ports.scrollTo(offset);
    else this.ports.scroller.scrollTo({ ...this.listed(read.key), fromTop: read.fromTop });
  }

  private showWriting(): void {
    const { writing } = this;
    if (typeof writing === "string") this.ports.scroller.scrollTo(this.listed(writing));
    else {
      void writing?.hiddenAbove().then((by) => {
        if (by > 0) this.ports.scrollTo(this.offset + by);
      });
    }
  }

  /** Keeps what somebody reads in its place when the list has `lost` so much of its height. */
  private keepPlace(lost: number): void {
    // Nothing has anchored the list while it was covered.
    const grown = this.content - (this.contentBefore ?? this.content);
    this.contentBefore = undefined;
    // The list hangs on its lower edge. A keyboard pushes it up, as in any chat; whatever else comes
    // and goes above the composer does not.
    const isPushed = this.writing || Math.abs(lost) >= KEYBOARD_HEIGHT;
    const by = isPushed ? grown : grown + lost;
    if (this.isFollowing || by === 0) return;
    // The height may change again before the list tells of the scroll.
    this.offset = Math.max(0, this.offset + by);
    this.ports.scrollTo(this.offset);
  }
}
