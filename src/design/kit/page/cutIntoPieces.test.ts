import { expect, test } from "vitest";
import { cutIntoPieces } from "./cutIntoPieces";

const lines = (count: number, length: number) =>
  Array.from({ length: count }, (_, line) => String(line).padEnd(length, "·")).join("\n");

test.each([
  ["nothing", "", 1],
  ["a few lines", "a\n\nb\n", 1],
  ["a hundred lines", lines(100, 5), 1],
  ["one line more", lines(101, 5), 2],
  ["empty lines", "\n".repeat(250), 3],
  ["long lines", lines(30, 999), 8],
  ["one line too many letters long", "x".repeat(4001), 2],
  ["a whole file in one line, between others", `{\n${"🌱".repeat(5000)}\n}\n`, 4],
])("%s", (_name, text, count) => {
  const pieces = cutIntoPieces(text);
  expect(pieces).toHaveLength(count);
  expect(Math.max(...pieces.map(({ length }) => length))).toBeLessThanOrEqual(4000);
  expect(Math.max(...pieces.map((piece) => piece.split("\n").length))).toBeLessThanOrEqual(100);
  const halves = /[\uD800-\uDBFF]$|^[\uDC00-\uDFFF]/;
  expect(pieces.filter((piece) => halves.test(piece))).toEqual([]);
  // Nothing is lost but the ends of lines between two pieces.
  const letters = (all: string) => all.replaceAll("\n", "");
  expect(letters(pieces.join(""))).toBe(letters(text));
  if (!/[^\n]{4001}/.test(text)) expect(pieces.join("\n")).toBe(text);
});
