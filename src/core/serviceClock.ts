import { createStore } from "zustand/vanilla";

/** Differences below this aren't worth a correction: the replies tell the time to the second. */
const TOLERANCE_MS = 2000;

/** How far the device's clock is off, by the replies' dates: for times that run on from one of the service's. */
export class ServiceClock {
  /** Milliseconds to add to the device's time. */
  readonly store = createStore<{ aheadMs: number }>(() => ({ aheadMs: 0 }));

  constructor(
    /** Wall-clock milliseconds. */
    private readonly now: () => number = Date.now,
  ) {}

  /** Takes a reply's date, and when it was asked for. */
  hear(date: string | undefined, askedAt: number): void {
    const told = Date.parse(date ?? "");
    const took = this.now() - askedAt;
    // Who knows when in all that time it was written.
    if (Number.isNaN(told) || took < 0 || took > TOLERANCE_MS) return;
    const aheadMs = told + 500 - (askedAt + took / 2);
    if (Math.abs(aheadMs - this.store.getState().aheadMs) < TOLERANCE_MS) return;
    this.store.setState({ aheadMs: Math.abs(aheadMs) < TOLERANCE_MS ? 0 : aheadMs });
  }
}
