/** One thing that is measured, beside what it is held against. Both are taken in the same run, on the same machine. */
export type Figure = {
  name: string;
  baseline: string;
  unit: string;
  /** Most that `value` may be, whatever the baseline. */
  most?: number;
  /** Most that `value` may exceed the baseline by; none for a figure that is only worth knowing. */
  mostAbove?: number;
  /** Or most that it may be as a multiple of the baseline. */
  mostTimes?: number;
  measure(): Promise<{ value: number; baseline: number }>;
};

/** The one that as many are above as below; 0 of none. */
export const middle = (values: readonly number[]): number =>
  [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? 0;

/** Milliseconds that a run typically takes. The first tenth only warms up. */
export function typicalMs(runs: number, run: (index: number) => void): number {
  const times: number[] = [];
  for (let index = 0; index < runs; index += 1) {
    const start = performance.now();
    run(index);
    times.push(performance.now() - start);
  }
  return middle(times.slice(Math.ceil(runs / 10)));
}
