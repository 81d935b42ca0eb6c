/*
 * Builds one constant list of shapes when the module loads. They are painted in order, so later
 * ones cover earlier ones: sky bands, two pale discs, hills, trees, the near meadow and its grass.
 * The helpers turn a centre or the foot of a trunk into the corner, size and radius that a shape
 * takes.
 */
import type { Shape } from "../attachments/drawPng";
import { HEIGHT, WIDTH } from "./desktop";

const SKY = { top: [126, 178, 199], horizon: [249, 226, 190] } as const;
const BANDS = 30;
const HORIZON = 620;

/** Bands of colour that together look like a gradient. */
const sky = Array.from({ length: BANDS }, (_, at): Shape => {
  const share = at / (BANDS - 1);
  const mix = SKY.top.map((from, part) => from + ((SKY.horizon[part] ?? from) - from) * share);
  const color = mix.map((value) => Math.round(value).toString(16).padStart(2, "0")).join("");
  // Each band reaches down to the horizon and the next covers its lower part, so rounding leaves
  // no gaps: band 1 starts at 21 and is 599 high.
  const y = Math.round((at * HORIZON) / BANDS);
  return [`#${color}`, 0, y, WIDTH, HORIZON - y];
});

const disc = (color: string, x: number, y: number, r: number): Shape => [
  color,
  x - r,
  y - r,
  2 * r,
  2 * r,
  r,
];

const tree = (x: number, y: number, size: number): Shape[] => [
  ["#5d4a38", x - 3, y - size, 6, size],
  disc("#4f7d57", x - size * 0.4, y - size * 1.3, size * 0.6),
  disc("#4f7d57", x + size * 0.45, y - size * 1.35, size * 0.55),
  disc("#5b8c61", x, y - size * 1.8, size * 0.7),
];

const GRASS = [60, 190, 330, 415, 560, 690, 790, 930, 1045, 1210];

/** The ground of every desktop: morning over a meadow. */
export const landscape: readonly Shape[] = [
  ...sky,
  disc("#fbecc9", 196, 478, 92),
  disc("#fff6dc", 196, 478, 62),
  disc("#a9c4c1", 300, 1090, 620),
  disc("#b4ccc6", 980, 1310, 820),
  disc("#8db59a", 60, 1000, 470),
  disc("#84ad8d", 760, 1480, 950),
  ...tree(700, 554, 17),
  ...tree(748, 556, 13),
  ...tree(30, 570, 40),
  ...tree(1256, 596, 32),
  disc("#78a86c", 640, 4550, 4000),
  disc("#70a164", 300, 4640, 4000),
  ["#70a164", 0, 760, WIDTH, HEIGHT - 760],
  ...GRASS.flatMap((x, at): Shape[] => {
    // The remainder scatters the tufts the same way each time, from 610 up to 779 at most: the
    // fourth gets 213 % 170 = 43, so 653.
    const y = 610 + ((at * 71) % 170);
    return [
      ["#5f9157", x, y, 4, 14, 2],
      ["#5f9157", x + 8, y - 5, 4, 19, 2],
      ["#5f9157", x + 16, y + 2, 4, 12, 2],
    ];
  }),
];
