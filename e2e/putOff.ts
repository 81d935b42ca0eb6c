import type { BrowserContext } from "@playwright/test";

/**
 * Puts off what the app does by itself after one of these waits, such as taking a toast away, until the
 * journey is over. A busy machine may need longer than that for what somebody does meanwhile.
 */
export const putOff = (context: BrowserContext, ...waits: number[]) =>
  stretch(context, waits, 600_000);

/** Has the app wait for `ms` wherever it would wait for one of `waits`. */
export const stretch = (context: BrowserContext, waits: number[], ms: number) =>
  context.addInitScript(
    ([waits, instead]) => {
      const begin = window.setTimeout.bind(window);
      const later = (run: TimerHandler, ms = 0, ...rest: unknown[]) =>
        begin(run, waits.includes(ms) ? instead : ms, ...rest);
      window.setTimeout = later as typeof window.setTimeout;
    },
    [waits, ms] as const,
  );
