/** Within so long, the second press of a double one still arrives. */
const DOUBLE_PRESS_MS = 700;

/**
 * A while in which presses don't count, for a control that has just taken the place of another: they
 * were meant for that one. It ends by a timer, not by the clock, since a busy phone delivers a press
 * late, but never after a timer that ran out later.
 */
export class PressPause {
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly ms = DOUBLE_PRESS_MS) {}

  get on(): boolean {
    return this.timer !== undefined;
  }

  /** Begins the pause, also over one that is under way. */
  begin = (): void => {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => {
      this.timer = undefined;
    }, this.ms);
  };
}
