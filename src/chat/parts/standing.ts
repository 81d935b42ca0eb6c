/** How often a card looks where it stands. */
export const LOOK_MS = 100;

/** Nobody reads a card in less than this many looks. */
const READ = 7;

/**
 * Whether a card has stood in its place for as long as it takes to read it there. It doesn't ask what
 * has moved the card: only the user's own scroll begins no new pause.
 */
export class Standing {
  private place = Number.NaN;
  private lastSeen = Number.NaN;
  private looks = 0;

  /** From look to look the card may move by less than `play` points. */
  constructor(private readonly play = 1) {}

  /** What a card does every `LOOK_MS`. Returns whether it takes presses. */
  look(at: number, isUserScrolling: boolean): boolean {
    const { place, lastSeen } = this;
    this.lastSeen = at;
    if (isUserScrolling || this.isNear(at, place)) {
      this.place = at;
      this.looks += 1;
      return this.looks >= READ;
    }
    // A phone tells of a new row before its list has made room for it. So one look elsewhere begins no
    // new pause, if the card is back at the next one.
    if (!this.isNear(lastSeen, place)) {
      this.place = at;
      this.looks = this.isNear(at, lastSeen) ? 1 : 0;
    }
    return false;
  }

  /** Whether the card has left its place since the last look. */
  hasLeft = (at: number): boolean => !this.isNear(at, this.place);

  private isNear(one: number, other: number): boolean {
    return Math.abs(one - other) < this.play;
  }
}
