import { createStore } from "zustand/vanilla";

/** Differences below this aren't worth a correction: the replies tell the time to the second. */
const TOLERANCE_MS = 2000;

const MONTHS = "JanFebMarAprMayJunJulAugSepOctNovDec";

/** The "Date" header of a reply, as milliseconds. Hermes parses only the ISO form by itself. */
function httpDate(text = ""): number | undefined {
  const [, day, month = "", year, hour, minute, second] =
    /(\d\d) ([A-Z][a-z]{2}) (\d{4}) (\d\d):(\d\d):(\d\d) GMT$/.exec(text) ?? [];
  const at = MONTHS.indexOf(month) / 3;
  if (!day || !Number.isInteger(at) || at < 0) return undefined;
  return Date.UTC(Number(year), at, Number(day), Number(hour), Number(minute), Number(second));
}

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
    const told = httpDate(date);
    const took = this.now() - askedAt;
    // Who knows when in all that time it was written.
    if (told === undefined || took < 0 || took > TOLERANCE_MS) return;
    const aheadMs = told + 500 - (askedAt + took / 2);
    if (Math.abs(aheadMs - this.store.getState().aheadMs) < TOLERANCE_MS) return;
    this.store.setState({ aheadMs: Math.abs(aheadMs) < TOLERANCE_MS ? 0 : aheadMs });
  }
}
