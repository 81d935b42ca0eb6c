import { expect, test } from "vitest";
import { cutIntoPieces } from "./cutIntoPieces";

const lines = (count: number, length: number) =>
  Array.from({ length: count }, (_, line) => String(line).padEnd(length, "·")).join("\n");

test.each([
  ["nothing", "", 1],
  ["a few lines", "a\n\nb\n", 1],
  ["a hundred lines", lines(100, 5), 1],
  ["a hundred lines in letters of twice the size", lines(100, 5), 2, 2],
  ["one line more", lines(101, 5), 2],
  ["empty lines", "\n".repeat(250), 3],
  ["long lines", lines(30, 999), 10],
  ["one line too many letters long", "x".repeat(3001), 2],
  ["such a line in letters of twice the size", "x".repeat(3001), 5, 2],
  ["a whole file in one line, between others", `{\n${"🌱".repeat(5000)}\n}\n`, 5],
])("%s", (_name, text, count, fontScale = 1) => {
  const pieces = cutIntoPieces(text, fontScale);
  expect(pieces).toHaveLength(count);
  expect(Math.max(...pieces.map(({ length }) => length))).toBeLessThanOrEqual(3000);
  expect(Math.max(...pieces.map((piece) => piece.split("\n").length))).toBeLessThanOrEqual(100);
  const halves = /[\uD800-\uDBFF]$|^[\uDC00-\uDFFF]/;
  expect(pieces.filter((piece) => halves.test(piece))).toEqual([]);
  // Nothing is lost but the ends of lines between two pieces.
  const letters = (all: string) => all.replaceAll("\n", "");
  expect(letters(pieces.join(""))).toBe(letters(text));
  if (!/[^\n]{3001}/.test(text)) expect(pieces.join("\n")).toBe(text);
});

test("a paragraph that is too long is cut between two words", () => {
  const pieces = cutIntoPieces("tide ".repeat(1000), 1);
  expect(pieces.map(({ length }) => length)).toEqual([3000, 2000]);
  expect(cutIntoPieces("tide gauge ".repeat(500), 1)[0]).toMatch(/ $/);
});
