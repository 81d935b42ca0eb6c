import { cpuTime } from "@testing/cpuTime";

/** What was measured, and what it is held against. */
export type Measured = { value: number; baseline: number };

/** One thing that is measured, beside what it is held against. Both are taken in the same run, on the same machine. */
export type Figure = {
  name: string;
  baseline: string;
  unit: string;
  /** Most that people don't feel, whatever the baseline. */
  most?: number;
  /** Most that it may be as a multiple of the baseline; neither for a figure that is only worth knowing. */
  mostTimes?: number;
  /** The same without a JIT, as on phones. A figure that has none is only taken with one. */
  mostTimesWithoutJit?: number;
  measure(): Promise<Measured>;
};

/** The one that as many are above as below; 0 of none. */
export const middle = (values: readonly number[]): number =>
  [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? 0;

/**
 * What both typically take, each in a few runs at a time: so each pays for its own garbage. They go by
 * turns, so that a busy moment of the machine hits both. The first turn only warms up.
 */
export function byTurns(
  { turns, runs }: { turns: number; runs: number },
  value: () => void,
  baseline: () => void,
): Measured {
  const several = (run: () => void) => () => {
    for (let at = 0; at < runs; at++) run();
  };
  const times = Array.from({ length: turns }, () => ({
    value: cpuTime(several(value)) / runs,
    baseline: cpuTime(several(baseline)) / runs,
  })).slice(1);
  return {
    value: middle(times.map((time) => time.value)),
    baseline: middle(times.map((time) => time.baseline)),
  };
}
