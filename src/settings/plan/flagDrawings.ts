/** On a canvas of 30 × 20: a rectangle, or with `r` a disc around its place. */
export type FlagShape = { fill: string; x: number; y: number } & (
  | { w: number; h: number }
  | { r: number }
);

const bar = (fill: string, y: number, h: number): FlagShape => ({ fill, x: 0, y, w: 30, h });
const disc = (fill: string, x: number, y: number, r: number): FlagShape => ({ fill, x, y, r });
const many = (count: number, draw: (index: number) => FlagShape) =>
  Array.from({ length: count }, (_, index) => draw(index));

const STRIPE = 20 / 13;

/** By the country's code. */
export const FLAG_DRAWINGS: ReadonlyMap<string, readonly FlagShape[]> = new Map([
  [
    "US",
    [
      bar("#B22234", 0, 20),
      ...many(6, (i) => bar("#FFFFFF", (2 * i + 1) * STRIPE, STRIPE)),
      { fill: "#3C3B6E", x: 0, y: 0, w: 13, h: 7 * STRIPE },
      ...many(20, (i) => {
        const row = Math.floor(i / 5);
        return disc("#FFFFFF", 1.4 + (i % 5) * 2.3 + (row % 2) * 1.15, 1.3 + row * 2.4, 0.55);
      }),
    ],
  ],
  ["JP", [bar("#FFFFFF", 0, 20), disc("#BC002D", 15, 10, 6)]],
  [
    "SG",
    [
      bar("#EF3340", 0, 10),
      bar("#FFFFFF", 10, 10),
      disc("#FFFFFF", 7, 5.3, 3.6),
      disc("#EF3340", 8.4, 5.3, 3.3),
      ...many(5, (i) => {
        const angle = ((i * 72 - 90) * Math.PI) / 180;
        return disc("#FFFFFF", 10.3 + 1.9 * Math.cos(angle), 5.3 + 1.9 * Math.sin(angle), 0.6);
      }),
    ],
  ],
  ["DE", [bar("#000000", 0, 6.67), bar("#DD0000", 6.67, 6.67), bar("#FFCE00", 13.33, 6.67)]],
]);
