import type { Kept, ListPlaceInputs, ListPlacePort } from "./listPlacePort";
import type { Ends } from "./rowHeights";

/** By then a phone has scrolled as far as it could, and has told so. */
const TELLING_MS = 500;

/**
 * Where a phone's list stands. The phone itself keeps a row in its place while others come, and tells only
 * later how far it has scrolled for that. Until then the row that hasn't moved tells where all others are.
 */
export class ListPlace implements ListPlacePort {
  readonly isLate = true;
  private kept: Kept | undefined;
  /** How high the kept end of that row stands above the list's lower edge. */
  private keptAt = 0;
  /** How far the list is scrolled, as the phone has told last. */
  private told = 0;
  /** Where the app has asked it to scroll since, one after the other. */
  private asked: readonly number[] = [];
  private askedAt = 0;
  /** How far the phone had scrolled without a word when the app last looked, and since when. */
  private owed = 0;
  private owedSince = 0;

  constructor(private readonly inputs: ListPlaceInputs) {}

  get offset(): number {
    return this.asked.at(-1) ?? this.told;
  }

  isTold = (): boolean => this.asked.length === 0 && Math.abs(this.untold) <= 1;

  keep(kept: Kept | undefined): void {
    this.giveUp();
    if (kept === this.kept) return;
    const { untold } = this;
    this.kept = kept;
    this.keptAt = this.toldEnd - untold;
  }

  endsOf(key: string): Ends | undefined {
    return this.inputs.rows.endsOf(key, this.offset + this.untold);
  }

  moveBy(by: number): void {
    const offset = Math.max(0, this.offset + by);
    this.keptAt += this.offset - offset;
    this.askedAt = this.inputs.now();
    this.ask(offset);
  }

  toEnd(isAnimated = false): void {
    if (isAnimated) this.inputs.list()?.scrollToOffset({ offset: 0, animated: true });
    else this.moveBy(-this.offset);
  }

  show(_key?: string): boolean {
    return false;
  }

  scrolled(told: number, isMoved: boolean): number {
    const { offset, kept } = this;
    const room = told - this.told;
    this.told = told;
    if (isMoved) this.asked = [];
    const isObeying = this.asked.length > 0;
    const at = this.asked.findIndex((asked) => Math.abs(asked - told) < 0.5);
    if (at >= 0) this.asked = this.asked.slice(at + 1);
    // The phone has made room for new rows before it heard of that, and undoes it when it obeys.
    else if (isObeying && kept && !kept.isSought) this.ask(offset + room);
    if (isMoved) this.keptAt = this.toldEnd;
    return isMoved || !(kept || isObeying) ? told - offset : 0;
  }

  private ask(offset: number): void {
    // Of a scroll that leads nowhere a phone doesn't tell.
    if (this.kept || offset !== this.offset) this.asked = [...this.asked, offset];
    this.inputs.list()?.scrollToOffset({ offset, animated: false });
  }

  /** What a phone hasn't done by now it couldn't do, as in a chat that hardly fills the window. */
  private giveUp(): void {
    const now = this.inputs.now();
    if (now > this.askedAt + TELLING_MS) {
      this.keptAt += this.offset - this.told;
      this.asked = [];
    }
    if (now > this.owedSince + TELLING_MS) this.keptAt += this.owed;
    if (this.untold === this.owed) return;
    this.owed = this.untold;
    this.owedSince = now;
  }

  /** How high the kept end would stand if the phone had told all. */
  private get toldEnd(): number {
    const { key, byTop, isSought } = this.kept ?? {};
    const ends =
      key === undefined || isSought ? undefined : this.inputs.rows.endsOf(key, this.offset);
    return (byTop ? ends?.top : ends?.end) ?? this.keptAt;
  }

  /** How far the phone has scrolled to keep that row, and hasn't told yet. */
  private get untold(): number {
    return this.toldEnd - this.keptAt;
  }
}
