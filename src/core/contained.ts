import type { ReportPort } from "./ports";

/** Hears of a throw that the work went on without. */
export type OnThrown = ReportPort["thrown"];

export const IGNORE_THROWN: OnThrown = () => {};

/** What `run` gives; undefined when it throws, which `onThrown` then hears of. */
export function contained<T>(where: string, onThrown: OnThrown, run: () => T): T | undefined {
  try {
    return run();
  } catch (error) {
    onThrown(where, error);
    return undefined;
  }
}
