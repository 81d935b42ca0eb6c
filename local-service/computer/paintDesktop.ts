/*
 * Turns a desktop's state, the terminal's lines and the time into one flat list of shapes and
 * texts. Each paint function returns the marks of one part at fixed places, and paintDesktop joins
 * them. Nothing is drawn here: the order of the list alone decides what covers what. Widths are
 * reckoned with textWidth, so they hold only for a typeface of those proportions.
 */
import type { Shape } from "../attachments/drawPng";
import { type Desktop, type Flower, HEIGHT, WIDTH } from "./desktop";
import { landscape } from "./landscape";
import type { TerminalLine } from "./terminalLines";
import { textWidth, wrapText } from "./textWidth";

/** One line in a typeface of fixed width; `y` is its middle. */
type Line = { text: string; color: string; x: number; y: number; size: number };

/** What a desktop's picture consists of, from back to front. */
export type Mark = Shape | Line;

/** The desktop as it looks now, for snapshots as well as for the live view. */
export function paintDesktop(
  { flowers, note }: Desktop,
  terminal: readonly TerminalLine[],
  now: number,
): readonly Mark[] {
  // Flowers are sorted by their foot, so nearer ones cover those behind. The copy keeps sort from
  // reordering the desktop's own list.
  return [
    ...landscape,
    ...[...flowers].sort((a, b) => a.y - b.y).flatMap(paintFlower),
    ...paintTerminal(terminal),
    ...paintNote(note),
    ...paintBar(now),
  ];
}

const TIME = new Intl.DateTimeFormat("en-GB", {
  weekday: "short",
  day: "numeric",
  month: "short",
  hour: "2-digit",
  minute: "2-digit",
});

function paintBar(now: number): Mark[] {
  const time = TIME.format(now).replaceAll(",", "");
  const line = { color: "#e4eee6", y: 20, size: 18 };
  // The time ends 20 from the right edge: 15 plain letters at size 18 take 15 × 0.6 × 18 = 162, so
  // they start at WIDTH - 182.
  return [
    ["#24382f", 0, 0, WIDTH, 40],
    { ...line, text: "Cloud computer", x: 20 },
    { ...line, text: time, x: WIDTH - 20 - textWidth(time) * line.size },
  ];
}

const TERMINAL = { x: 332, y: 72, w: 900, h: 434, size: 22, line: 31 };
/**
 * The twelfth line has its middle at 72 + 62 + 11 × 31 = 475, inside the window's lower edge at
 * 506. Lines aren't wrapped here, so they must come no wider than TERMINAL_WIDTH.
 */
const TERMINAL_LINES = 12;
/** Of a line in the terminal, in units of its size. */
export const TERMINAL_WIDTH = (TERMINAL.w - 40) / TERMINAL.size;

const INK = { prompt: "#8fd6a4", plain: "#e6ece8", muted: "#93a49b" };

function paintTerminal(lines: readonly TerminalLine[]): Mark[] {
  const { x, y, w, h, size, line } = TERMINAL;
  return [
    ["#33443d", x - 1, y - 1, w + 2, h + 2, 15],
    ["#1b2622", x, y, w, h, 14],
    ...["#e07a62", "#e3b657", "#7fb57a"].map(
      (color, at): Shape => [color, x + 18 + at * 24, y + 16, 14, 14, 7],
    ),
    { text: "Terminal", color: INK.muted, x: x + w / 2 - 40, y: y + 23, size: 17 },
    ...lines.slice(-TERMINAL_LINES).map(({ text, ink }, at) => ({
      text,
      color: INK[ink],
      x: x + 20,
      y: y + 62 + at * line,
      size,
    })),
  ];
}

const NOTE = { x: 36, y: 72, w: 268, h: 340, size: 22, line: 32 };
const NOTE_LINES = 8;

function paintNote(note: string): Mark[] {
  const { x, y, w, h, size, line } = NOTE;
  // The room is 224 / 22, about 10.18, which holds 16 plain letters or 10 Chinese ones. Keeping
  // the last lines leaves the end of a long note in view.
  const lines = wrapText(note, (w - 44) / size).slice(-NOTE_LINES);
  const last = lines.at(-1) ?? "";
  const written = lines.map((text, at) => ({
    text,
    color: "#4c4230",
    x: x + 20,
    y: y + 78 + at * line,
    size,
  }));
  const hint = { text: "Type something…", color: "#b3a26f", x: x + 28, y: y + 78, size };
  // The caret follows the last line. wrapText gives one empty line for an empty note, so the caret
  // then stands on the first line, just left of the hint.
  const caret: Shape = [
    "#b5523b",
    Math.round(x + 21 + textWidth(last) * size),
    y + 65 + (lines.length - 1) * line,
    3,
    27,
  ];
  return [
    ["#d8c88d", x - 1, y - 1, w + 2, h + 3, 9],
    ["#fdf3c8", x, y, w, h, 8],
    ["#f3e09a", x, y, w, 42, 8],
    ["#f3e09a", x, y + 30, w, 12],
    { text: "Note", color: "#7d6a3a", x: x + 20, y: y + 21, size: 18 },
    ...(note === "" ? [hint] : written),
    caret,
  ];
}

const PETALS = [
  ["#f4f1e6", "#e9b63f"],
  ["#e58a9b", "#fbe6a8"],
  ["#f0c24b", "#a8552f"],
  ["#9d8fd6", "#fbe6a8"],
  ["#e0694f", "#3d2a26"],
] as const;

/** It stands where it was planted, and is the larger the nearer that is. */
function paintFlower({ x, y, kind }: Flower): Shape[] {
  const [petal, heart] = PETALS[kind % PETALS.length] ?? PETALS[0];
  // From 0.8 for a flower at half the height to 1.3 at the bottom edge.
  const scale = 0.8 + (y - HEIGHT / 2) / HEIGHT;
  const disc = (color: string, dx: number, dy: number, radius: number): Shape => {
    // The radius is rounded before it is used, so the disc stays as wide as it is high.
    const r = Math.round(radius * scale);
    return [color, Math.round(x + dx * scale) - r, Math.round(y + dy * scale) - r, 2 * r, 2 * r, r];
  };
  const height = Math.round(46 * scale);
  return [
    ["#3f7043", x - 2, y - height, 4, height],
    disc("#3f7043", 7, -12, 6),
    disc("#3f7043", -7, -18, 6),
    disc(petal, 0, -60, 9),
    disc(petal, 11, -51, 9),
    disc(petal, 7, -38, 9),
    disc(petal, -7, -38, 9),
    disc(petal, -11, -51, 9),
    disc(heart, 0, -47, 8),
  ];
}
