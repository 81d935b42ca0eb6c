import type { AppStateSource } from "../realtimeLifecycle";

const DAY = 86_400_000;

type Ports = {
  appState: Pick<AppStateSource, "onChange">;
  /** The wall clock. */
  now?: () => number;
  /** Asks the engine how far the zone is from UTC at that time. */
  askOffset?: (at: number) => void;
};

/**
 * Hermes goes on with the time zone that it found first, also once the phone is in another (its issue 1751).
 * It looks at the phone's again only for a day that is more than 19 days from all that it remembers. So it is
 * asked about such a day whenever the app comes to the front.
 */
export function followTimeZone({
  appState,
  now = Date.now,
  askOffset = (at) => new Date(at).getTimezoneOffset(),
}: Ports): void {
  let asked = 0;
  appState.onChange((state) => {
    if (state !== "active") return;
    askOffset(now() + (100 + 20 * asked) * DAY);
    // By then the first ones are forgotten.
    asked = (asked + 1) % 150;
  });
}
