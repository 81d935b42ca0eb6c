import { expect, test } from "vitest";
import { closedUp, HIDDEN, HIDDEN_IN_PROSE } from "./invisible";

const shown = (text: string, hidden: RegExp) => text.replace(hidden, "?");

test.each([
  ["a zero-width space", "a\u200Bb", "a?b", "a\u200Bb"],
  ["a mark of direction", "a\u202Eb", "a?b", "a\u202Eb"],
  ["blank letters", "\u2800\u3164", "??", "??"],
  ["tags", "a\u{E0072}\u{E006D}", "a??", "a??"],
  ["a family and a heart", "👨‍👩‍👧❤️", "👨‍👩‍👧❤️", "👨‍👩‍👧❤️"],
  ["Persian, an indent and a line break", "می‌خواهم\n\tx", "می‌خواهم\n\tx", "می‌خواهم\n\tx"],
])("%s is hidden in a command or in prose, or in neither", (_name, text, command, prose) => {
  expect([shown(text, HIDDEN), shown(text, HIDDEN_IN_PROSE)]).toEqual([command, prose]);
});

test.each([
  ["lines that are empty", "a\n\n \n\nb", "a\nb"],
  ["lines that look empty", "a\n\u200D\n\u2800\n\u200B\nb", "a\nb"],
  ["many blanks", `a${"\u00A0".repeat(1500)}b`, "a b"],
  ["an indent", "a\n        b", "a\n        b"],
])("a text is closed up over %s", (_name, text, closed) => {
  expect(closedUp(text, "\n")).toBe(closed);
});

test("a long text of blanks takes no long time", () => {
  const text = `a${"\n\t\u200D".repeat(100_000)}b`;
  expect(closedUp(text, "\n")).toBe("a\n\t\u200Db");
});
