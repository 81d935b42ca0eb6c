/*
 * Feeds command markup to cleanCommandText and cleanCommandTitle and compares what people would
 * read. The three helpers write whole elements, so the cases with a cut tag spell it out by hand.
 */
import { cpuTime } from "@testing/cpuTime";
import { expect, test } from "vitest";
import { cleanCommandText, cleanCommandTitle } from "./commandMarkup";

const name = (text: string) => `<command-name>${text}</command-name>`;
const message = (text: string) => `<command-message>${text}</command-message>`;
const args = (text: string) => `<command-args>${text}</command-args>`;

test.each([
  ["plain text", "fix the tests", "fix the tests"],
  ["markup after a first word", `see ${name("x")}`, `see ${name("x")}`],
  [
    "name, message and arguments",
    `${name("/review")}\n${message("review")}\n${args("src a")}`,
    "/review src a",
  ],
  ["a name without a slash", name("review") + args("  "), "/review"],
  ["a name only in the message", `${name("")}${message("review is running…")}`, "/review"],
  ["text beside the command", `${name("/plan")}\n\n\n\nand be quick`, "/plan\nand be quick"],
  ["nothing in the markup", name("") + args(""), ""],
  ["no name", `<command-args>only this</command-args>`, "only this"],
  [
    "an element cut at its end",
    `${name("/plan")}<command-args>build it</command-ar…`,
    "/plan build it",
  ],
  [
    "a tag cut in its first letters",
    `${name("/plan")}<command-args>build it</comm`,
    "/plan build it",
  ],
  ["tags that join when one is taken out", "<command-x><comm<command-y>and-z>left", "left"],
])("reads %s", (_name, text, shown) => {
  expect(cleanCommandText(text)).toBe(shown);
});

// Whitespace is folded only when the text begins with command markup, which is why the second
// title keeps its line feed.
test("a title stands on one line", () => {
  expect(cleanCommandTitle(`${name("/plan")}${args("a\n\tb")}\nmore`)).toBe("/plan a b more");
  expect(cleanCommandTitle("two\nlines")).toBe("two\nlines");
});

// Each piece stands 100 000 times in a row, so a pattern that searched on to the text's end from
// every half tag would take quadratic time. The opening tag in front gets each text past the early
// return for texts without markup, and all six share one bound.
test("long texts made of half tags take no long time", () => {
  const taken = cpuTime(() => {
    for (const piece of ["<command-name>", "<command-", "<", "< ", "</command-args", "\n"]) {
      cleanCommandText(`<command-name>${piece.repeat(100_000)}x`);
    }
  });
  expect(taken).toBeLessThan(2000);
});
