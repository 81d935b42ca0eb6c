/*
 * Checks midCut at its default of 28 columns.
 */
import { expect, test } from "vitest";
import { midCut } from "./midCut";

const ascii = "abcdefghijklmnopqrstuvwxyz0123456789";

// With one column for "…", 27 remain: 15 for the head and 12 for the tail. A wide letter after 14
// narrow ones would need column 16, so it is dropped.
test.each([
  ["a name that fits", ascii.slice(0, 28), ascii.slice(0, 28)],
  ["one letter too many", ascii.slice(0, 29), "abcdefghijklmno…rstuvwxyz012"],
  ["wide letters", "字".repeat(15), `${"字".repeat(7)}…${"字".repeat(6)}`],
  [
    "a wide letter at the cut",
    `${ascii.slice(0, 14)}字${ascii.slice(0, 20)}`,
    "abcdefghijklmn…ijklmnopqrst",
  ],
])("cuts %s", (_name, text, cut) => {
  expect(midCut(text)).toBe(cut);
});
