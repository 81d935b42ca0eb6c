import type { TextInput } from "react-native";
import { createStore, type StoreApi } from "zustand/vanilla";
import { isOpenRequest, nextFollowing } from "./following";
import type { IndexScroller } from "./indexScroller";
import type { Kept, ListPlacePort } from "./listPlacePort";
import type { RowHeights } from "./rowHeights";

/** What the user writes into: an edited message, by its key, or the field of a card. */
export type Written = string | TextInput;

type Ports = {
  rows: Pick<RowHeights, "before" | "shown" | "height" | "furthest" | "indexOf" | "isMeasured">;
  place: ListPlacePort;
  scroller: IndexScroller;
  /** How far a card's field has to come down to be in sight; 0 if it is. */
  hiddenAbove(field: TextInput): Promise<number>;
  /**
   * Whether the phone itself scrolls to what has the focus when the list's height changes. It goes astray,
   * since the list is upside down, and stops when the app scrolls the list.
   */
  seeksFocus?: boolean;
  /** In milliseconds. */
  now(): number;
  later(run: () => void, ms: number): void;
};

/** The request that the list is on its way to. */
type Goal = {
  readonly key: string;
  /** It holds the list by now. What a phone lays out before it knows that may still take the request away. */
  readonly isReached: boolean;
  /** The list hasn't had to move for a while. */
  isResting: boolean;
};

/** From further away than this, the list jumps to its newest end without animation. */
const FAR = 2000;
/** Every on-screen keyboard is at least this high; what the composer gives up beneath itself for one is not. */
const KEYBOARD_HEIGHT = 150;
/** A row of which less than this shows is out of sight. */
const LEAST_SEEN = 48;
/** How far down the list the button of the conversation map floats over it, as a share of the list's height. */
export const MAP_TOP = 0.38;
/** What that button takes from there on, in the largest letters too, with a little room below it. */
const MAP_ROOM = 64;
/**
 * A list that hasn't had to move for so long is where it was to go, though far rows are never measured. By then
 * a phone has also told where it stands.
 */
const RESTING_MS = 600;
/** A scroll that the user caused without a finger or a wheel is told in one event or several. */
const SCROLLING_MS = 200;

/**
 * What the chat's list shows while the agent works. One thing holds it at any time, the first of these:
 * 1. a pressed row, by its upper end, while that opens or closes something,
 * 2. the message that is being edited, while it is in sight,
 * 3. an open request, while it is in sight; after the user has sent something none, until they press on the
 *    list or scroll it, or another request comes,
 * 4. the newest end, unless the user has scrolled away or writes into a card,
 * 5. what the user reads.
 *
 * `findHolder` says which, and all else asks for `held`. Where the list and its rows stand is for
 * `ListPlace` to know.
 */
export class ListRules {
  /**
   * What stays where it is while rows come and grow; nothing while the list follows its newest end, or is on
   * its way to a request.
   */
  readonly held: StoreApi<Kept | undefined> = createStore<Kept | undefined>()(() => undefined);
  /** Whether the button of the conversation map would lie on an open request, whatever holds the list. */
  readonly mapYields: StoreApi<boolean> = createStore<boolean>()(() => false);
  /** Whether the user waits at the newest end, though a row may hold the list further up. */
  private isWaiting = true;
  /** While a row holds the list: how far the user has scrolled from where they waited. */
  private strayed = 0;
  /** Not at first, nor in a browser while another page covers it. */
  private isLaidOut = false;
  /** Whether the list has made room for a keyboard. */
  private isAboveKeyboard = false;
  private dragging = false;
  /** When the user last scrolled the list by other means, as by the Tab key. */
  private scrolledAt = Number.NEGATIVE_INFINITY;
  /** The row in which, or beneath which, a press opens or closes something, and how high it began before. */
  private opening: { key: string; top: number } | undefined;
  private written: Written | undefined;
  /** The keys of the requests that wait for the user, newest first. */
  private requests: readonly string[] = [];
  private goal: Goal | undefined;
  /** The user has sent something, and wants to see what comes of it in spite of the open requests. */
  private hasSent = false;

  constructor(private readonly ports: Ports) {}

  /** The list has been rendered with these rows. */
  rendered(data: RowHeights["shown"], written?: Written): void {
    const { rows, place } = this.ports;
    // That may be out of sight by now: in a browser an answered card has shrunk. While a press opens a row,
    // which then holds the list, what would hold it otherwise counts.
    const held = this.goal?.key ?? (this.opening ? this.rowInSight() : this.row);
    const before = this.requests;
    const writesOther = written !== this.written;
    this.written = written;
    if (data !== rows.shown) this.requests = data.filter(isOpenRequest).map(({ key }) => key);
    // Whoever begins to write is taken nowhere.
    if (writesOther && written) this.goal = undefined;
    else if (held === undefined) this.goToNew(before);
    // It is answered, or its edit over.
    else if (held !== written && !this.requests.includes(held))
      this.goToNext(before.includes(held));
    rows.shown = data;
    if (!place.isLate) this.opened();
    this.settle(writesOther);
    // On phones the press that began the edit sees to that.
    if (!place.isLate && writesOther && typeof written === "string") this.showWritten();
  }

  dragged(dragging: boolean): void {
    this.dragging = dragging;
    if (dragging) this.interrupt();
    else this.settle();
  }

  /** By a finger, or gliding on from it. */
  isDragged = (): boolean => this.dragging;

  /** Whoever presses on the list may aim at a request, which stands still from then on. */
  touched = (): void => {
    this.hasSent = false;
    this.goal = undefined;
    this.settle(true);
  };

  /** Whether what moves on the screen at this moment moves because the user scrolls. */
  isUserScrolling = (): boolean =>
    this.dragging || this.ports.now() - this.scrolledAt < SCROLLING_MS;

  resized(height: number, keyboardShown: boolean): void {
    this.isLaidOut = height > 0;
    if (!this.isLaidOut) return;
    const { place, rows, seeksFocus } = this.ports;
    const lost = rows.height - height;
    rows.height = height;
    const isByKeyboard =
      Math.abs(lost) >= KEYBOARD_HEIGHT && keyboardShown !== this.isAboveKeyboard;
    if (isByKeyboard) this.isAboveKeyboard = keyboardShown;
    if (seeksFocus && this.written && !this.dragging) place.moveBy(0);
    // The list hangs on its lower edge. A keyboard pushes it up, as in any chat, and a notice does so
    // where it would cover a card's buttons. Whatever else comes and goes above the composer does not.
    if (this.row !== undefined) {
      if (lost > 0) this.showWritten();
    } else if (!isByKeyboard && !this.isWaiting) place.moveBy(lost);
    this.contentResized();
  }

  scrolled(offset: number, height: number, content: number): void {
    // Of a covered screen a browser may report the end as a scroll.
    if (height === 0) return;
    const { place, scroller, now } = this.ports;
    const { dragging } = this;
    const isJumping = scroller.isScrolling();
    const by = place.scrolled(offset, dragging || isJumping, content - height);
    const isByApp = isJumping || Math.abs(by) <= 1 || (this.hasSent && by < 0);
    const isByUser = dragging || !isByApp;
    // Whoever goes to a request by the Tab key still waits at the newest end.
    if (dragging) this.strayed += by;
    else if (isByUser) this.scrolledAt = now();
    this.settle(isByUser || isJumping);
    if (!isJumping) this.judge(isByUser);
  }

  contentResized(): void {
    this.settle();
    if (this.held.getState() || this.goal || this.dragging) return;
    this.ports.place.toEnd();
    this.settle();
  }

  /** A press is about to open or close something in this row, or a run beneath it. */
  opens(key: string): void {
    const row = this.ports.place.endsOf(key);
    this.opening = row && { key, top: row.top };
    this.settle();
  }

  /** It shows now. If it ends below the list it rises, as far as the pressed line stays in sight. */
  opened(): void {
    const { opening, ports } = this;
    if (!opening) return;
    const { key, top } = opening;
    const { height } = ports.rows;
    const row = ports.place.endsOf(key);
    this.interrupt();
    if (row) {
      const length = row.top - row.end;
      const rise = Math.min(length - top, height - top - LEAST_SEEN);
      const wanted = top + Math.max(0, rise);
      // Whoever has folded a long text from its middle wouldn't see it any more.
      const isGone = wanted - length > height - LEAST_SEEN;
      // In a browser hundreds of rows may have come beneath it, and the list have unmounted it.
      const by = row.top - (isGone || key === this.written ? Math.min(wanted, height) : wanted);
      if (Math.abs(by) >= 1) ports.place.moveBy(by);
    }
    this.settle(true);
    // As if the user had scrolled there.
    this.judge(true);
  }

  /** The user has sent something. */
  toEnd(): void {
    const { place } = this.ports;
    this.interrupt();
    this.hasSent = true;
    this.isWaiting = true;
    this.written = undefined;
    this.settle();
    place.toEnd(place.offset <= FAR);
  }

  /** Calls `found` when the list has got there. */
  toRow(key: string, found?: () => void): void {
    const { rows, scroller } = this.ports;
    if (rows.indexOf(key) < 0) return;
    this.isWaiting = false;
    this.settle();
    scroller.scrollTo({ key, index: () => rows.indexOf(key) }, found);
  }

  /** Whether the newest end holds the list unless a row does. */
  private get isFollowing(): boolean {
    return this.isWaiting && typeof this.written !== "object";
  }

  /** The row that holds the list. */
  private get row(): string | undefined {
    return this.held.getState()?.key;
  }

  /**
   * Finds out what holds the list, and goes on to the request that is to be shown. Until a phone has told how
   * far it scrolled for new rows, others may seem to come into sight of somebody who reads further up. So there
   * a row begins to hold the list only after the user has done something.
   */
  private settle(isByUser = false): void {
    this.hold(this.findHolder(isByUser));
    if (!this.goal) return;
    this.approach(this.goal);
    this.hold(this.findHolder(isByUser));
  }

  private hold(found: Kept | undefined): void {
    const before = this.held.getState();
    const kept = isSame(found, before) ? before : found;
    this.held.setState(kept, true);
    this.ports.place.keep(kept);
    this.mapYields.setState(this.requests.some(this.isUnderMap), true);
  }

  private findHolder(isByUser: boolean): Kept | undefined {
    if (this.opening) return { key: this.opening.key, byTop: true };
    if (this.goal) return this.goal.isReached ? { key: this.goal.key } : undefined;
    const key = this.rowInSight(isByUser);
    if (key !== undefined) return { key };
    return this.isFollowing ? undefined : {};
  }

  /** The edited message or a request that waits for the user. */
  private rowInSight(isByUser = false): string | undefined {
    const { row, written } = this;
    const mayChange = this.isFollowing || isByUser;
    const mayHold = (key: string) => (mayChange || key === row) && this.isInSight(key);
    if (typeof written === "string" && mayHold(written)) return written;
    const requests = this.hasSent ? [] : this.requests;
    // The same one goes on though others have come into sight.
    return requests.find((key) => key === row && mayHold(key)) ?? requests.find(mayHold);
  }

  private isInSight(key: string): boolean {
    const { place, rows } = this.ports;
    const row = place.endsOf(key);
    if (!row) return false;
    const seen = Math.min(row.top, rows.height) - Math.max(row.end, 0);
    return seen >= Math.min(row.top - row.end, LEAST_SEEN);
  }

  private isUnderMap = (key: string): boolean => {
    const { place, rows } = this.ports;
    const row = place.endsOf(key);
    const top = rows.height * (1 - MAP_TOP);
    return row !== undefined && row.end < top && row.top > top - MAP_ROOM;
  };

  /** Sets out for the newest request if that has just come. */
  private goToNew(before: readonly string[]): void {
    const newest = this.requests.find((key) => !before.includes(key));
    if (newest === undefined || typeof this.written === "object") return;
    this.interrupt();
    this.isWaiting = true;
    this.strayed = 0;
    this.setOut(newest);
  }

  /** Sets out for the next request once the row that held the list is answered, or its edit over. */
  private goToNext(isAnswered: boolean): void {
    // Whoever has edited something further up goes on reading there.
    if (!isAnswered && !this.isWaiting) return;
    // A card has its buttons at its lower end. One that has only just come stands below all others.
    const { place, rows } = this.ports;
    const isAbove = (key: string) => (place.endsOf(key)?.end ?? -1) >= rows.height;
    // The next one below. Several may have come at once, though, and the list have passed over some.
    const next = this.requests.findLast((key) => !isAbove(key)) ?? this.requests[0];
    this.goal = undefined;
    if (next !== undefined) this.setOut(next);
  }

  private setOut(key: string, isReached = false): void {
    const goal = { key, isReached, isResting: false };
    this.goal = goal;
    this.ports.later(() => {
      goal.isResting = true;
      this.settle();
    }, RESTING_MS);
  }

  /**
   * Goes to the request that is to be shown, and again as long as it is a guess where that stands. It shows by
   * its lower end, where its buttons are.
   */
  private approach({ key, isReached, isResting }: Goal): void {
    if (!this.isLaidOut || this.dragging) return;
    const { place, rows } = this.ports;
    const row = place.endsOf(key);
    const isHidden = row && (row.end < 0 || row.top > rows.height);
    // A short chat can't be scrolled so far.
    const by = isHidden ? Math.min(row.end - rows.before, rows.furthest - place.offset) : 0;
    const isMoving = Math.abs(by) >= 1;
    if (isMoving) place.moveBy(by);
    const isThere =
      isReached || (rows.isMeasured(key) && place.isTold()) || (isResting && !isMoving);
    const isKept = !place.isLate || (isReached && isResting && !isMoving && place.isTold());
    if (isThere && isKept) {
      this.goal = undefined;
      this.hold({ key });
    } else if (isMoving || isResting || (isThere && !isReached)) this.setOut(key, isThere);
  }

  /** Whether the user still waits at the newest end where the list stands now. */
  private judge(isLeaving: boolean): void {
    const { offset } = this.ports.place;
    const before = this.isWaiting;
    const isHeld = this.row !== undefined;
    // What comes beneath the row that holds the list takes nobody away.
    const away = isHeld ? Math.min(offset, this.strayed) : offset;
    this.isWaiting = nextFollowing(before, away, isLeaving);
    // Whoever reads further up waits nowhere.
    if (!isHeld) this.strayed = this.isWaiting ? 0 : Number.POSITIVE_INFINITY;
    if (this.isWaiting !== before) this.settle();
  }

  /** A scroll by the user ends whatever the app was about to do with the list. */
  private interrupt(): void {
    this.hasSent = false;
    this.opening = undefined;
    this.goal = undefined;
    this.ports.scroller.cancel();
  }

  /** Brings back into sight what the user writes into. */
  private showWritten(): void {
    const { row, written, ports } = this;
    const move = (by: number) => by > 0 && ports.place.moveBy(by);
    if (typeof written === "object") void ports.hiddenAbove(written).then(move);
    else if (row !== undefined && row === written)
      move((ports.place.endsOf(row)?.top ?? 0) - ports.rows.height);
  }
}

const isSame = (one?: Kept, other?: Kept) =>
  one && other ? one.key === other.key && one.byTop === other.byTop : one === other;
