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
  /** Until when the phone had something to keep: it tells a little later how far it scrolled for that. */
  private keptUntil = Number.NEGATIVE_INFINITY;
  /** What the phone was still to tell when the app last looked. */
  private awaited: { expected: readonly number[]; untold: number } | undefined;
  /** How far the list is scrolled, as the phone has told last. */
  private told = 0;
  /** Where it will tell that it is by now, one after the other: mostly since the app has asked for that. */
  private expected: readonly number[] = [];

  constructor(private readonly inputs: ListPlaceInputs) {}

  get offset(): number {
    return this.expected.at(-1) ?? this.told;
  }

  isTold = (): boolean => this.expected.length === 0 && Math.abs(this.untold) <= 1;

  keep(kept: Kept | undefined): void {
    if (this.kept) this.keptUntil = this.inputs.now();
    const { untold } = this;
    this.kept = kept;
    // Also of the same row: where rows don't fill the list, they stand lower once a keyboard has closed.
    this.keptAt = this.toldEnd - untold;
    // What kept the row until now is still to be told.
    if (!kept && Math.abs(untold) > 1) this.expected = [...this.expected, this.offset + untold];
    this.giveUpLater();
  }

  endsOf(key: string): Ends | undefined {
    return this.inputs.rows.endsOf(key, this.offset + this.untold);
  }

  moveBy(by: number): void {
    const offset = Math.max(0, this.offset + by);
    this.keptAt = this.toldEnd - this.untold + this.offset - offset;
    this.ask(offset);
  }

  toEnd(isAnimated = false): void {
    if (isAnimated) this.inputs.list()?.scrollToOffset({ offset: 0, animated: true });
    else this.moveBy(-this.offset);
  }

  show(_key?: string): boolean {
    return false;
  }

  scrolled(told: number, isMoved: boolean, furthest: number): number {
    const { offset, kept, isBeyond: wasBeyond } = this;
    const room = told - this.told;
    this.told = told;
    if (isMoved) this.expected = [];
    const isObeying = this.expected.length > 0;
    const at = this.expected.findIndex((expected) => Math.abs(expected - told) < 0.5);
    if (at >= 0) this.expected = this.expected.slice(at + 1);
    const isKeeping = kept || this.inputs.now() < this.keptUntil + TELLING_MS;
    if (isMoved) this.keptAt = this.toldEnd;
    // To keep a row an iPhone scrolls even beyond the list's ends, and stays there. Where the list has become
    // shorter, any phone first goes back to its end, and then scrolls for the row as well.
    else if (isKeeping && (wasBeyond || this.isBeyond)) this.ask(this.offset + this.untold);
    // The phone has made room for new rows before it heard of that, and undoes it when it obeys.
    else if (isObeying && kept && at < 0) this.ask(offset + room);
    // It has laid out the very rows that the app knows, so this is where they stand. `giveUpLater` doesn't get
    // that far while the agent takes several steps a second.
    else if (this.expected.length === 0 && Math.abs(furthest - this.inputs.rows.furthest) <= 1)
      this.keptAt = this.toldEnd;
    return isMoved || !(isKeeping || isObeying) ? told - offset : 0;
  }

  private ask(offset: number): void {
    // Of a scroll that leads nowhere a phone doesn't tell.
    if (this.kept || offset !== this.offset) this.expected = [...this.expected, offset];
    this.inputs.list()?.scrollToOffset({ offset, animated: false });
  }

  /** What a phone hasn't done after a while it couldn't do, as in a chat that hardly fills the window. */
  private giveUpLater(): void {
    const { awaited, expected, untold } = this;
    if (expected === awaited?.expected && untold === awaited.untold) return;
    const next = { expected, untold };
    this.awaited = next;
    if (this.isTold()) return;
    this.inputs.later(() => {
      if (next !== this.awaited) return;
      this.expected = [];
      this.keptAt = this.toldEnd;
    }, TELLING_MS);
  }

  /** Whether the phone stood beyond an end of the list, as that is now, when it told last. */
  private get isBeyond(): boolean {
    return Math.abs(this.within(this.told) - this.told) > 1;
  }

  /** How high the kept end would stand if the phone had told all. */
  private get toldEnd(): number {
    const { key, byTop } = this.kept ?? {};
    const ends = key === undefined ? undefined : this.inputs.rows.endsOf(key, this.offset);
    return (byTop ? ends?.top : ends?.end) ?? this.keptAt;
  }

  /** How far the phone has scrolled to keep that row, and hasn't told yet. */
  private get untold(): number {
    return this.within(this.offset + this.toldEnd - this.keptAt) - this.offset;
  }

  /** No further than the list can be scrolled. Its rows may be higher than they are guessed. */
  private within(offset: number): number {
    return Math.max(0, Math.min(offset, this.inputs.rows.furthest));
  }
}
