import { createStore, type StoreApi } from "zustand/vanilla";
import { isOpenRequest, nextFollowing } from "./following";
import type { IndexScroller } from "./indexScroller";
import type { Kept, PlaceKeeper } from "./placeKeeper";
import type { RowHeights } from "./rowHeights";

/** The field of a card that the user writes into. */
export type CardField = {
  /** How far it has to come down to be in sight; 0 if it is. */
  hiddenAbove(): Promise<number>;
};

type Ports = {
  rows: Pick<RowHeights, "before" | "shown" | "indexOf" | "placeOf">;
  scroller: IndexScroller;
  /** At once, unless `animated`. */
  scrollTo(offset: number, animated?: boolean): void;
  /** Absent on phones, whose lists keep their place by themselves. */
  keeper?: PlaceKeeper;
  /**
   * Whether the phone itself scrolls to what has the focus when the list's height changes. It goes astray,
   * since the list is upside down, and stops when the app scrolls the list.
   */
  seeksFocus?: boolean;
  /** In milliseconds. */
  now(): number;
};

/** From further away than this, the list jumps to its newest end without animation. */
const FAR = 2000;
/** Every on-screen keyboard is at least this high; what the composer gives up beneath itself for one is not. */
const KEYBOARD_HEIGHT = 150;
/** A row of which less than this shows is out of sight. */
const LEAST_SEEN = 48;
/** So long after a request has come, the list may still learn how high the rows around it are. */
const GOING_MS = 500;
/** A scroll that the user caused without a finger or a wheel is told in one event or several. */
const SCROLLING_MS = 200;

/**
 * Where the chat's list stands. One thing holds it at any time, the first of these:
 * 1. a pressed row, by its upper end, while that opens or closes something,
 * 2. the message that is being edited, while it is in sight,
 * 3. an open request, while it is in sight; after the user has sent something none, until they press on the
 *    list or scroll it, or another request comes,
 * 4. the newest end, unless the user has scrolled away or writes into a card,
 * 5. what the user reads.
 *
 * `findHolder` says which, and all else asks for `held`. Offsets count from the newest end.
 */
export class ListPosition {
  /** What stays where it is while rows come and grow; nothing while the list follows its newest end. */
  readonly held: StoreApi<Kept | undefined> = createStore<Kept | undefined>()(() => undefined);
  /** How high the end of the row that holds the list stands above the list's lower edge. */
  private heldAt = 0;
  private offset = 0;
  /** Whether the user waits at the newest end, though a row may hold the list further up. */
  private isWaiting = true;
  /** The offset of somebody who waits: not 0 if a row holds the list. */
  private waitsAt = 0;
  /** Where a phone's list stood before the app moved it, until the phone tells of that. */
  private movedFrom: number | undefined;
  private height = 0;
  /** Whether the list has made room for a keyboard. */
  private isAboveKeyboard = false;
  private dragging = false;
  /** When the user last scrolled the list by other means, as by the Tab key. */
  private scrolledAt = Number.NEGATIVE_INFINITY;
  /** The row in which, or beneath which, a press opens or closes something at this moment. */
  private opening: string | undefined;
  /** The message that is being edited. */
  private edited: string | undefined;
  private field: CardField | undefined;
  /** The keys of the requests that wait for the user, newest first. */
  private requests: readonly string[] = [];
  /** The request that the list goes to, and until when it makes sure of that. */
  private goal: { key: string; until: number } | undefined;
  /** The user has sent something, and wants to see what comes of it in spite of the open requests. */
  private hasSent = false;

  constructor(private readonly ports: Ports) {}

  /** What the user writes into: an edited message, by its key, or the field of a card. */
  write(edited: string | undefined, field?: CardField): void {
    this.edited = edited;
    this.field = field;
  }

  dragged(dragging: boolean): void {
    this.dragging = dragging;
    if (dragging) this.interrupt();
  }

  /** By a finger, or gliding on from it. */
  isDragged = (): boolean => this.dragging;

  /** Whoever presses on the list may aim at a request, which stands still from then on. */
  touched = (): void => {
    this.hasSent = false;
    this.goal = undefined;
    this.look(true);
  };

  /** Whether what moves on the screen at this moment moves because the user scrolls. */
  isUserScrolling = (): boolean =>
    this.dragging || this.ports.now() - this.scrolledAt < SCROLLING_MS;

  resized(height: number, keyboardShown: boolean): void {
    // A browser lays out no covered screen.
    if (height === 0) return;
    const lost = this.height - height;
    this.height = height;
    const isByKeyboard =
      Math.abs(lost) >= KEYBOARD_HEIGHT && keyboardShown !== this.isAboveKeyboard;
    if (isByKeyboard) this.isAboveKeyboard = keyboardShown;
    if (this.ports.seeksFocus && (this.edited ?? this.field) && !this.dragging) this.moveBy(0);
    // The list hangs on its lower edge. A keyboard pushes it up, as in any chat, and a notice does so
    // where it would cover a card's buttons. Whatever else comes and goes above the composer does not.
    const row = this.row;
    if (row !== undefined) {
      if (lost > 0) this.showWritten(row);
    } else if (!isByKeyboard && !this.isWaiting) this.keepPlace(lost);
    this.contentResized();
  }

  scrolled(offset: number, height: number): void {
    // Of a covered screen a browser may report the end as a scroll.
    if (height === 0) return;
    const { scroller, keeper, now } = this.ports;
    const { dragging, movedFrom } = this;
    const by = offset - this.offset;
    this.movedFrom = undefined;
    // This isn't the app's own move yet, but an earlier one, by which the phone made room for new rows. The app
    // didn't know of it, and has undone it.
    if (movedFrom !== undefined && !dragging && Math.abs(by) > 1) {
      this.moveTo(this.offset + offset - movedFrom);
      return;
    }
    const isScrolling = scroller.isScrolling();
    const isByApp = isScrolling || Math.abs(by) <= 1 || (this.hasSent && by < 0);
    // To keep in its place what holds the list.
    const isByPhone = !keeper && this.held.getState() !== undefined;
    if (isByPhone && !dragging && !isScrolling) this.shifted(by);
    else if (!isByApp && !dragging) this.scrolledAt = now();
    this.offset = offset;
    // At its newest end a phone's list stands where the heights say, whatever it was to keep.
    if (offset < 1) this.heldAt = this.measuredAt ?? 0;
    this.look();
    if (isScrolling) return;
    // Whoever goes to a request by the Tab key still waits at the newest end.
    this.judge(dragging || (!isByApp && this.row === undefined));
    this.look();
  }

  /** The list was scrolled to keep something in its place. */
  shifted(by: number): void {
    this.offset += by;
    if (this.row !== undefined && this.opening === undefined) this.waitsAt += by;
  }

  contentResized(): void {
    this.look();
    if (this.held.getState() || this.dragging) return;
    this.moveTo(0);
    this.look();
  }

  /** A press is about to open or close something in this row, or a run beneath it. */
  opens(key: string): void {
    this.opening = key;
    this.look();
  }

  /** Whether the phone has told how far it scrolled for what has come and grown so far. */
  isTold = (): boolean => Math.abs((this.measuredAt ?? this.heldAt) - this.heldAt) <= 1;

  /** It shows now. If it ends below the list it rises, as far as the pressed line stays in sight. */
  opened(): void {
    const { opening, heldAt: top, ports } = this;
    const place = opening !== undefined && ports.rows.placeOf(opening);
    // As if the user had scrolled there.
    if (opening !== undefined) this.interrupt();
    if (place) {
      // In a browser hundreds of rows may have come beneath it, and the list have unmounted it.
      if (ports.keeper) this.moveTo(place.offset + place.length - top);
      const rise = Math.min(place.length - top, this.height - top - LEAST_SEEN);
      if (rise > 0) this.moveBy(-rise);
      this.judge(true);
      if (opening === this.edited) this.showWritten(opening);
    }
    this.look(true);
  }

  /** The list has been rendered with these rows. */
  rendered(data: RowHeights["shown"]): void {
    const { rows, keeper, now } = this.ports;
    // While the rows still count as they stood: a phone tells only later how far it moved the list for more.
    const request = data === rows.shown ? undefined : this.requestToShow(data);
    rows.shown = data;
    if (request !== undefined) this.goal = { key: request, until: now() + GOING_MS };
    if (keeper && this.opening !== undefined) this.opened();
    else this.look();
  }

  /** The user has sent something. */
  toEnd(): void {
    this.hasSent = true;
    this.isWaiting = true;
    this.ports.scroller.cancel();
    this.look();
    if (this.offset > FAR) this.moveTo(0);
    else this.ports.scrollTo(0, true);
  }

  /** Calls `found` when the list has got there. */
  toRow(key: string, found?: () => void): void {
    const { rows, scroller } = this.ports;
    if (rows.indexOf(key) < 0) return;
    this.isWaiting = false;
    this.look();
    scroller.scrollTo({ key, index: () => rows.indexOf(key) }, found);
  }

  /** The row that holds the list. */
  private get row(): string | undefined {
    return this.held.getState()?.key;
  }

  /**
   * Finds out what holds the list now. To whoever reads further up a phone brings no request by itself, though
   * it may seem so until it has told how far it scrolled for new rows: only what the user does brings one.
   */
  private look(isByUser = this.dragging || this.ports.scroller.isScrolling()): void {
    this.approach();
    const before = this.held.getState();
    const found = this.findHolder(isByUser);
    const kept = isSame(found, before) ? before : found;
    const row = kept?.key === undefined ? undefined : this.standing(kept.key);
    if (row) this.heldAt = kept?.byTop ? row.top : row.end;
    else this.waitsAt = 0;
    this.held.setState(kept, true);
    this.ports.keeper?.keep(kept);
  }

  /**
   * Goes to the request that is to be shown, and again if it missed that because heights were guesses. It
   * shows by its lower end, where its buttons are: what comes beneath moves it no further.
   */
  private approach(): void {
    const { goal, ports } = this;
    if (goal && (this.field || ports.now() > goal.until)) this.goal = undefined;
    const row = this.goal && this.standing(this.goal.key);
    if (!row || (row.end >= 0 && row.top <= this.height)) return;
    const by = row.end - ports.rows.before;
    if (Math.abs(by) < 1) return;
    this.moveTo(this.offset + by);
    if (this.isWaiting) this.waitsAt = this.offset;
  }

  private findHolder(isByUser: boolean): Kept | undefined {
    if (this.opening !== undefined) return { key: this.opening, byTop: true };
    const key = this.rowInSight(isByUser);
    if (key !== undefined) return { key };
    return this.isWaiting && !this.field ? undefined : {};
  }

  /** The edited message or a request that waits for the user. */
  private rowInSight(isByUser = false): string | undefined {
    const { edited, requests, ports } = this;
    if (edited !== undefined && this.isInSight(edited)) return edited;
    const seen = this.hasSent ? [] : requests.filter((key) => this.isInSight(key));
    // The same one goes on though others have come into sight.
    const held = seen.find((key) => key === this.row);
    const mayChange = ports.keeper || this.isWaiting || isByUser;
    return held ?? (mayChange ? seen[0] : undefined);
  }

  /** The request to go to, if another one has come or the one that held the list is answered. */
  private requestToShow(data: RowHeights["shown"]): string | undefined {
    const held = this.rowInSight();
    const before = this.requests;
    this.requests = data.filter(isOpenRequest).map(({ key }) => key);
    if (held === undefined) {
      const newest = this.requests.find((key) => !before.includes(key));
      if (newest === undefined || this.field) return;
      this.interrupt();
      this.isWaiting = true;
      return newest;
    }
    if (!before.includes(held) || this.requests.includes(held)) return;
    // A card has its buttons at its lower end. One that has only just come stands below all others.
    const endOf = (key: string) => this.standing(key)?.end ?? -1;
    const isAbove = (key: string) => endOf(key) >= this.height;
    // The next one below. Several may have come at once, though, and the list have passed over some.
    const next = this.requests.findLast((key) => !isAbove(key)) ?? this.requests[0];
    return next !== undefined && (isAbove(next) || endOf(next) < 0) ? next : undefined;
  }

  private isInSight(key: string): boolean {
    // So is what the list is on its way to.
    if (key === this.goal?.key) return true;
    const row = this.standing(key);
    if (!row) return false;
    const seen = Math.min(row.top, this.height) - Math.max(row.end, 0);
    return seen >= Math.min(row.top - row.end, LEAST_SEEN);
  }

  /** How high a row's two ends stand above the list's lower edge. */
  private standing(key: string): { top: number; end: number } | undefined {
    const { rows, keeper, scroller } = this.ports;
    const place = keeper?.placeOf(key) ?? rows.placeOf(key);
    if (!place) return;
    const kept = this.held.getState();
    // A phone keeps a row in its place, and tells only later how far it scrolled for that.
    const isMoved = this.dragging || this.goal || scroller.isScrolling();
    const isKept = !keeper && !isMoved && key === kept?.key;
    const end = isKept ? this.heldAt - (kept.byTop ? place.length : 0) : place.offset - this.offset;
    return { top: end + place.length, end };
  }

  /** `heldAt` by the heights of the rows and what the phone has told. */
  private get measuredAt(): number | undefined {
    const { key, byTop } = this.held.getState() ?? {};
    const place = key === undefined ? undefined : this.ports.rows.placeOf(key);
    return place && place.offset + (byTop ? place.length : 0) - this.offset;
  }

  /** Whether the user still waits at the newest end where the list stands now. */
  private judge(isLeaving: boolean): void {
    this.isWaiting = nextFollowing(this.isWaiting, this.offset - this.waitsAt, isLeaving);
  }

  /** A scroll by the user ends whatever the app was about to do with the list. */
  private interrupt(): void {
    this.hasSent = false;
    this.opening = undefined;
    this.goal = undefined;
    this.ports.scroller.cancel();
  }

  private moveTo(wanted: number): void {
    const offset = Math.max(0, wanted);
    this.heldAt += this.offset - offset;
    this.offset = offset;
    this.ports.scrollTo(offset);
  }

  private moveBy(by: number): void {
    if (!this.ports.keeper) this.movedFrom = this.offset;
    this.moveTo(this.offset + by);
  }

  /** Brings back into sight what the user writes into: this row, or a card's field. */
  private showWritten(key: string): void {
    const move = (by: number) => by > 0 && this.moveBy(by);
    if (key === this.edited) move((this.standing(key)?.top ?? 0) - this.height);
    else void this.field?.hiddenAbove().then(move);
  }

  /** Keeps what somebody reads in its place when the list has `lost` so much of its height. */
  private keepPlace(lost: number): void {
    // Rows may have come since the last frame. Moving the list would pass over them.
    const { keeper } = this.ports;
    keeper?.restore();
    this.offset = keeper?.offset() ?? this.offset;
    this.moveBy(lost);
  }
}

const isSame = (one?: Kept, other?: Kept) =>
  one && other ? one.key === other.key && one.byTop === other.byTop : one === other;
