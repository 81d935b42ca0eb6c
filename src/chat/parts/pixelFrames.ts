/** One loop of the pixel loader, in milliseconds. */
export const PIXEL_PERIOD = 650;

/** How much later a dot lights up for each step away from the first one. */
export const PIXEL_STEP = 90;

const LOWEST = 0.2;
const RISING = 0.4;
const STEPS = 24;

const ease = (part: number) => (part < 0.5 ? 2 * part * part : 1 - (2 - 2 * part) ** 2 / 2);

/** A dot's opacity at a point of its loop, of which 0 to 1 is one round. */
export function pixelOpacity(phase: number): number {
  const at = ((phase % 1) + 1) % 1;
  const range = 1 - LOWEST;
  if (at <= RISING) return LOWEST + range * ease(at / RISING);
  return 1 - range * ease((at - RISING) / (1 - RISING));
}

/** The wave starts at the left in the middle row and runs to the right and outwards. */
export const pixelDelay = (row: number, column: number): number =>
  (column + Math.abs(row - 1)) * PIXEL_STEP;

/** The opacities of a dot that lights up after a delay, at evenly spaced points of the loop. */
export function pixelFrames(delayMs: number): { input: number[]; output: number[] } {
  const input = Array.from({ length: STEPS + 1 }, (_, step) => step / STEPS);
  const rounded = (value: number) => Math.round(value * 1000) / 1000;
  return {
    input,
    output: input.map((at) => rounded(pixelOpacity(at - delayMs / PIXEL_PERIOD))),
  };
}

const DOT = 4;
const APART = 1.5;

/** The loader is a square of this side. */
export const PIXEL_GRID = 3 * DOT + 2 * APART;

/** Where each dot stands, row by row, and how much later than the first it lights up. */
export const PIXEL_DOTS = [0, 1, 2].flatMap((row) =>
  [0, 1, 2].map((column) => ({
    id: `${row}${column}`,
    delay: pixelDelay(row, column),
    style: {
      position: "absolute",
      left: column * (DOT + APART),
      top: row * (DOT + APART),
      width: DOT,
      height: DOT,
      borderRadius: 1,
    } as const,
  })),
);
