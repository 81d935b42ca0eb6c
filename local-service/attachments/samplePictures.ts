/*
 * Draws the sample pictures once, when the module is loaded, from lists of coloured boxes. Shapes
 * are painted in the order of their list, so a later one covers those before it. The list of
 * samples takes in every export of this module, so whatever is exported here has to be a
 * SampleFile.
 */
import { drawPng, type Shape } from "./drawPng";
import type { SampleFile } from "./fileFacts";

const png = (ref: string, name: string, content: Buffer): SampleFile => ({
  ref,
  name,
  content_type: "image/png",
  content,
});

/**
 * Calls shapes with 0 up to count - 1 and flattens the lists by one level, so that the result can
 * be spread among single shapes.
 */
const times = (count: number, shapes: (at: number) => Shape[]): Shape[] =>
  Array.from({ length: count }, (_, at) => shapes(at)).flat();

const SEEDS = ["#b5523b", "#d9a441", "#5b7f4f", "#6b4a63", "#8a6a45"];
/**
 * Goes round the five colours: 5 gives the first one again.
 */
const seed = (at: number) => SEEDS[at % SEEDS.length] ?? "#000000";

/** Upright: a ruled page with a bean and a scribble on each line. */
export const notebook = png(
  "att_notebook_1",
  "notebook-beans.png",
  drawPng(900, 1400, "#f8f3e4", [
    ["#e0a9a0", 150, 0, 4, 1400],
    ["#39465e", 190, 90, 420, 30, 15],
    ...times(11, (at) => [
      ["#c9d3dc", 0, 280 + at * 100, 900, 3],
      [seed(at), 44, 218 + at * 100, 68, 42, 21],
      ["#66728a", 190, 236 + at * 100, 240 + ((at * 137) % 260), 14, 7],
      ["#66728a", 760, 236 + at * 100, 80, 14, 7],
    ]),
  ]),
);

/** Wide: two shelves of jars. */
export const shelf = png(
  "att_shelf",
  "shelf.png",
  drawPng(1400, 800, "#e9e2d5", [
    ...times(2, (at) => [["#8a6a45", 40, 350 + at * 360, 1320, 26, 6]]),
    ...times(12, (at) => {
      // Six jars stand on each shelf. Jar 7 is the second on the lower one, at x = 100 + 1 * 208 =
      // 308 and y = 110 + 1 * 360 = 470.
      const x = 100 + (at % 6) * 208;
      const y = 110 + Math.floor(at / 6) * 360;
      // Lies between 110 and 199. For jar 7 it is 110 + 371 % 90 = 121, so the filling runs from
      // 579 to 700 and ends 10 above the foot of the glass, as it does in every jar.
      const filled = 110 + ((at * 53) % 90);
      return [
        ["#f9fbfa", x, y + 20, 160, 220, 28],
        ["#4d4a44", x + 18, y - 8, 124, 32, 8],
        [seed(at), x + 10, y + 230 - filled, 140, filled, 20],
        ["#fffdf6", x + 36, y + 150, 88, 46, 6],
      ];
    }),
  ]),
);

/** A headline over hills, and a seedling under the sun. */
const poster = (sky: string, ink: string, sun: string, hill: string) =>
  drawPng(1200, 900, sky, [
    [sun, 850, 110, 230, 230, 115],
    [hill, -350, 690, 1300, 900, 450],
    [ink, 480, 640, 1100, 900, 450],
    [ink, 905, 470, 20, 200, 10],
    [ink, 790, 490, 130, 64, 32],
    [ink, 910, 430, 140, 68, 34],
    [ink, 110, 130, 520, 64, 32],
    [hill, 110, 250, 600, 30, 15],
    [hill, 110, 320, 440, 30, 15],
    [sun, 110, 440, 260, 84, 42],
  ]);

/**
 * The colours are those of sky, ink, sun and hill, in this order. The posters below differ from
 * this one in their colours alone.
 */
export const morningPoster = png(
  "att_poster_morning",
  "morning.png",
  poster("#e7efe6", "#2f5847", "#e8b84a", "#9db8a5"),
);

export const nightPoster = png(
  "att_poster_night",
  "night.png",
  poster("#21332d", "#cfe0d2", "#f3e7b8", "#5e7a6e"),
);

export const autumnPoster = png(
  "att_poster_autumn",
  "autumn.png",
  poster("#f4ebdd", "#7d5a2c", "#c4623f", "#cbb596"),
);

export const printedPoster = png(
  "att_poster_print",
  "print.png",
  poster("#f1f1f1", "#222222", "#8c8c8c", "#c4c4c4"),
);
