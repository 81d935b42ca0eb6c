import type { BrowserContext } from "@playwright/test";

/**
 * Puts off what the app does by itself after one of these waits, such as taking a toast away, until the
 * journey is over. A busy machine may need longer than that for what somebody does meanwhile.
 */
export const putOff = (context: BrowserContext, ...waits: number[]) =>
  stretch(context, waits, 600_000);

type Told = { waitBegins(wait: number): void };

/** What each journey has stretched and its app hasn't waited for yet. */
const unmet = new WeakMap<BrowserContext, Set<number>>();

/**
 * Has the app wait for `ms` wherever it would wait for one of `waits`. The journey fails if the app never
 * does: it would go on untouched under other numbers.
 */
export async function stretch(context: BrowserContext, waits: number[], ms: number): Promise<void> {
  const known = unmet.get(context);
  const left = known ?? new Set();
  for (const wait of waits) left.add(wait);
  unmet.set(context, left);
  if (!known) await context.exposeFunction("waitBegins", (wait: number) => left.delete(wait));
  await context.addInitScript(
    ([waits, instead]) => {
      const untold = new Set(waits);
      const begin = window.setTimeout.bind(window);
      const later = (run: TimerHandler, ms = 0, ...rest: unknown[]) => {
        if (!waits.includes(ms)) return begin(run, ms, ...rest);
        if (untold.delete(ms)) (window as unknown as Told).waitBegins(ms);
        return begin(run, instead, ...rest);
      };
      window.setTimeout = later as typeof window.setTimeout;
    },
    [waits, ms] as const,
  );
}

export const unmetWaits = (context: BrowserContext): number[] => [...(unmet.get(context) ?? [])];
