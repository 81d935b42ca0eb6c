/** How often a card looks where it stands. */
export const LOOK_MS = 100;

/** How far a card's edges are from the upper left corner of the browser's window or the phone's. */
export type Place = { right: number; bottom: number };

/** The place of a card that nobody sees. */
export const NOWHERE: Place = { right: Number.NaN, bottom: Number.NaN };

/** Nobody reads a card in less than this many looks. */
const READ = 7;

/**
 * Whether a card has stood in its place for as long as it takes to read it there. It doesn't ask what
 * has moved the card: only the user's own scroll begins no new pause.
 */
export class Standing {
  private place = NOWHERE;
  private lastSeen = NOWHERE;
  private looks = 0;

  /** From look to look the card may move up or down by less than `play` points. */
  constructor(private readonly play = 1) {}

  /** What a card does every `LOOK_MS`. Returns whether it takes presses. */
  look(at: Place, isUserScrolling: boolean): boolean {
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
  hasLeft = (at: Place): boolean => !this.isNear(at, this.place);

  private isNear(one: Place, other: Place): boolean {
    // To the side not even so much: there stands the card's other button.
    return Math.abs(one.right - other.right) < 1 && Math.abs(one.bottom - other.bottom) < this.play;
  }
}
