import { createStore, type StoreApi } from "zustand/vanilla";
import { isOpenRequest, nextFollowing } from "./following";
import type { IndexScroller, ListedRow } from "./indexScroller";
import type { PlaceKeeper } from "./placeKeeper";
import type { RowHeights } from "./rowHeights";

/** What the user writes into: the row of an edited message, by its key, or a card's field. */
export type Writing =
  | string
  | {
      /** How far it has to come down to be in sight; 0 if it is. */
      hiddenAbove(): Promise<number>;
    };

type Ports = {
  rows: Pick<RowHeights, "shown" | "indexOf" | "placeOf">;
  scroller: IndexScroller;
  /** At once, unless `animated`. */
  scrollTo(offset: number, animated?: boolean): void;
  /** Absent where the list keeps its place by itself. */
  keeper?: PlaceKeeper;
  /**
   * Whether the phone itself scrolls to what has the focus when the list's height changes. It goes astray,
   * since the list is upside down, and stops when the app scrolls the list.
   */
  seeksFocus?: boolean;
  /** In milliseconds. */
  now(): number;
};

/** A row and how far below the list's top it stands. */
type Held = { key: string; fromTop: number };

/** From further away than this, the list jumps to its newest end without animation. */
const FAR = 2000;
/** Every on-screen keyboard is at least this high; what the composer gives up beneath itself for one is not. */
const KEYBOARD_HEIGHT = 150;
/** A request of which less than this shows is out of sight: no button of it can be pressed. */
const LEAST_SEEN = 48;
/** A scroll that the user caused without a finger or a wheel is told in one event or several. */
const SCROLLING_MS = 200;

/**
 * Where the chat's list stands, and where it goes when its rows, its height or what the user does
 * change. Offsets count from the newest end, which the list follows until the user scrolls away, and
 * again once they are back. It stands still while a request that waits for the user is in sight.
 */
export class ListPosition {
  /** Whether the user has left the list at its newest end. */
  readonly isAtEnd: StoreApi<boolean> = createStore<boolean>()(() => true);
  /** The row that stays where it is: the message that is being edited, or an open request. */
  readonly held: StoreApi<string | undefined> = createStore<string | undefined>()(() => undefined);
  private offset = 0;
  /** How much of the offset has come about while a row was held, and isn't the user's. */
  private grown = 0;
  private height = 0;
  /** Whether the list has made room for a keyboard. */
  private isAboveKeyboard = false;
  private dragging = false;
  /** When the user last scrolled the list by other means, as by the Tab key. */
  private scrolledAt = Number.NEGATIVE_INFINITY;
  /** On its way to the newest end. */
  private isEnding = false;
  private writing: Writing | undefined;
  private pressed: Held | undefined;
  /** The keys of the requests that wait for the user, newest first. */
  private requests: readonly string[] = [];
  /** Those that were there when the user sent something: the list follows its end in spite of them. */
  private passed: readonly string[] = [];

  constructor(private readonly ports: Ports) {}

  /**
   * While the user writes, the list stays where it is, and brings that back into sight when a keyboard
   * takes half of it. It leaves alone who has scrolled away from it.
   */
  write(writing: Writing | undefined): void {
    this.writing = writing;
  }

  dragged(dragging: boolean): void {
    this.dragging = dragging;
    if (dragging) this.interrupt();
  }

  /** By a finger, or gliding on from it. */
  isDragged = (): boolean => this.dragging;

  /** Whoever presses on the list may aim at a request, which stands still from then on. */
  touched = (): void => {
    this.passed = [];
    this.look();
  };

  /** Whether what moves on the screen at this moment moves because the user scrolls. */
  isUserScrolling = (): boolean =>
    this.dragging || this.ports.now() - this.scrolledAt < SCROLLING_MS;

  resized(height: number, keyboardShown: boolean): void {
    // A browser lays out no covered screen.
    if (height === 0) return;
    const lost = this.height - height;
    const writing = this.hasLeftWriting() ? undefined : this.writing;
    this.height = height;
    if (this.ports.seeksFocus && !this.dragging) this.ports.scrollTo(this.offset);
    if (lost > 0) this.show(writing);
    const isByKeyboard =
      Math.abs(lost) >= KEYBOARD_HEIGHT && keyboardShown !== this.isAboveKeyboard;
    if (isByKeyboard) this.isAboveKeyboard = keyboardShown;
    // The list hangs on its lower edge. A keyboard pushes it up, as in any chat, and a notice does so
    // where it would cover a card's buttons. Whatever else comes and goes above the composer does not.
    const isPushed = writing || this.held.getState() || isByKeyboard;
    if (!isPushed && !this.isAtEnd.getState()) this.keepPlace(lost);
    this.contentResized();
  }

  scrolled(offset: number, height: number): void {
    // Of a covered screen a browser may report the end as a scroll.
    if (height === 0) return;
    const { scroller, keeper, now } = this.ports;
    if (offset > this.offset || offset < 1) this.isEnding = false;
    const isOwn = this.isEnding || scroller.isScrolling() || Math.abs(offset - this.offset) <= 1;
    // Phones also scroll by themselves, to keep a row in its place.
    const isKnown = keeper !== undefined || this.isFollowing;
    if (!isOwn && !this.dragging && isKnown) this.scrolledAt = now();
    if (!isKnown && !this.dragging && !scroller.isScrolling()) this.shifted(offset - this.offset);
    this.offset = offset;
    this.look();
    if (scroller.isScrolling()) {
      // Whoever waits at the newest end still does so at the request that they are taken to.
      if (this.isAtEnd.getState()) this.grown = offset;
      return;
    }
    const isHeld = this.held.getState() !== undefined;
    // Whoever goes to a request by the Tab key still waits at the newest end.
    const leaves = this.dragging || (!isOwn && !isHeld);
    this.isAtEnd.setState((before) => nextFollowing(before, offset - this.grown, leaves), true);
    this.look();
  }

  /** The list was scrolled to keep something in its place. */
  shifted(by: number): void {
    this.offset += by;
    if (this.held.getState() !== undefined) this.grown += by;
  }

  contentResized(): void {
    this.look();
    if (!this.isFollowing || this.dragging) return;
    this.moveTo(0);
    this.look();
  }

  /** A press on this row is about to add or remove others: it stays under the finger. */
  hold(key: string): void {
    this.pressed = this.standing(key);
  }

  /** The list has been rendered with these rows. */
  rendered(data: RowHeights["shown"]): void {
    const { rows, scroller } = this.ports;
    const { pressed } = this;
    this.pressed = undefined;
    // While the rows still count as they stood: a phone tells only later how far it moved the list for more.
    const next = data === rows.shown ? undefined : this.nextRequest(data);
    rows.shown = data;
    const offset = pressed && this.offsetFor(pressed);
    if (offset !== undefined) {
      // As if the user had scrolled there.
      this.interrupt();
      this.isAtEnd.setState(nextFollowing(true, offset - this.grown, true), true);
      this.moveTo(offset);
    }
    if (next !== undefined) scroller.scrollTo(this.listed(next));
    this.look();
  }

  /** The user has sent something, and wants to see what comes of it. */
  toEnd(): void {
    this.passed = this.requests;
    this.goToEnd();
  }

  private goToEnd(): void {
    const { scroller, scrollTo } = this.ports;
    this.isAtEnd.setState(true, true);
    this.isEnding = this.offset >= 1;
    scroller.cancel();
    this.look();
    if (this.offset > FAR) scroller.scrollTo({ index: () => 0 });
    else scrollTo(0, true);
  }

  /** Calls `found` when the list has got there. */
  toRow(key: string, found?: () => void): void {
    const row = this.listed(key);
    if (row.index() < 0) return;
    this.isAtEnd.setState(false, true);
    this.look();
    this.ports.scroller.scrollTo(row, found);
  }

  private get isFollowing(): boolean {
    return this.isAtEnd.getState() && !this.writing && this.held.getState() === undefined;
  }

  /** The requests that the list stands still for while they are in sight. */
  private get waiting(): readonly string[] {
    return this.isEnding ? [] : this.requests.filter((key) => !this.passed.includes(key));
  }

  /**
   * Other requests may be open now. One that has just come takes the list to its end, but not away from
   * another one, as a finger may be on its way there. Once that is answered, returns which one to show.
   */
  private nextRequest(data: RowHeights["shown"]): string | undefined {
    const before = this.requests;
    const seen = this.waiting.filter((key) => this.isInSight(key));
    const open = data.filter(isOpenRequest).map(({ key }) => key);
    this.requests = open;
    if (seen.length === 0) {
      if (!this.writing && open.some((key) => !before.includes(key))) this.goToEnd();
      return;
    }
    if (seen.every((key) => open.includes(key))) return;
    // A card has its buttons at its lower end. One that has only just come stands below all others.
    const endOf = (key: string) => this.placeOf(key)?.offset ?? 0;
    const isAbove = (key: string) => endOf(key) >= this.offset + this.height;
    // The next one below. Several may have come at once, though, and the list have passed over some.
    const next = this.waiting.findLast((key) => !isAbove(key)) ?? this.waiting[0];
    return next !== undefined && (isAbove(next) || endOf(next) < this.offset) ? next : undefined;
  }

  /** Finds out what has to stay in its place now. */
  private look(): void {
    const { writing } = this;
    const edited = typeof writing === "string" ? [writing] : [];
    const key = [...edited, ...this.waiting].find((each) => this.isInSight(each));
    this.held.setState(key, true);
    if (key === undefined) this.grown = 0;
    this.ports.keeper?.keep(this.isFollowing ? undefined : { key });
  }

  private isInSight(key: string): boolean {
    const { scroller, keeper } = this.ports;
    // So is what the list is on its way to, though a keyboard may come up in several steps meanwhile.
    if (scroller.isScrolling(key)) return true;
    // A phone keeps the held row in its place, and tells only later how far it scrolled for that.
    const isKept = !keeper && !this.dragging && !scroller.isScrolling();
    if (isKept && key === this.held.getState()) return true;
    const place = this.placeOf(key);
    if (!place) return false;
    const { offset, length } = place;
    const seen =
      Math.min(offset + length, this.offset + this.height) - Math.max(offset, this.offset);
    return seen >= Math.min(length, LEAST_SEEN);
  }

  private placeOf(key: string): { offset: number; length: number } | undefined {
    const { rows, keeper } = this.ports;
    return keeper?.placeOf(key) ?? rows.placeOf(key);
  }

  /** A scroll by the user ends whatever the app was about to do with the list. */
  private interrupt(): void {
    this.isEnding = false;
    this.passed = [];
    this.ports.scroller.cancel();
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

  private moveTo(offset: number): void {
    this.isEnding = false;
    this.offset = offset;
    this.ports.scrollTo(offset);
  }

  private hasLeftWriting(): boolean {
    const { writing, requests } = this;
    // A card with a field waits for the user, whichever it is.
    const written = typeof writing === "string" ? [writing] : requests;
    return !written.some((key) => this.isInSight(key));
  }

  private show(writing: Writing | undefined): void {
    if (typeof writing === "string") this.ports.scroller.scrollTo(this.listed(writing));
    else {
      void writing?.hiddenAbove().then((by) => {
        if (by > 0) this.moveTo(this.offset + by);
      });
    }
  }

  /** Keeps what somebody reads in its place when the list has `lost` so much of its height. */
  private keepPlace(lost: number): void {
    // Rows may have come since the last frame. Moving the list would pass over them.
    const { keeper } = this.ports;
    keeper?.restore();
    this.moveTo(Math.max(0, (keeper?.offset() ?? this.offset) + lost));
  }
}
