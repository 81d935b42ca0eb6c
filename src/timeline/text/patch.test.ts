/*
 * Checks how parsePatch sorts the lines of a diff into kinds and what diffStat counts from them.
 */
import { expect, test } from "vitest";
import { diffStat, parsePatch } from "./patch";

const kinds = (patch: string) => parsePatch(patch).map((line) => line.kind);
const HUNK = "@@ -1,2 +1,2 @@";

// "--- gone" follows a hunk header and so is a removed line, while "--- a/y" comes after the next
// "diff " line and is a header again. Just one line feed at the end is dropped, so "\n" still
// leaves one empty context line.
test.each([
  ["nothing", "", []],
  ["one hunk", `${HUNK}\n a\n-b\n+c\n`, ["hunk", "ctx", "del", "add"]],
  [
    "two files",
    `diff --git a/x b/x\nindex 1..2\n--- a/x\n+++ b/x\n${HUNK}\n--- gone\n\\ No newline at end of file\n+++ came\ndiff --git a/y b/y\n--- a/y\n+++ b/y\n${HUNK}\n+y`,
    [
      "meta",
      "meta",
      "meta",
      "meta",
      "hunk",
      "del",
      "meta",
      "add",
      "meta",
      "meta",
      "meta",
      "hunk",
      "add",
    ],
  ],
  ["lines without a hunk header", "+++ b/x\n+y\n-z\nq", ["meta", "add", "del", "ctx"]],
  [
    "a renamed file",
    "diff --git a/x b/y\nsimilarity index 100%\nrename from x\nrename to y\n",
    ["meta", "meta", "meta", "meta"],
  ],
  ["a single line feed", "\n", ["ctx"]],
  ["two line feeds at the end", `${HUNK}\n+a\n\n`, ["hunk", "add", "ctx"]],
])("tells the lines of %s apart", (_name, patch, expected) => {
  expect(kinds(patch)).toEqual(expected);
});

// The "---" and "+++" lines stand before the hunk and aren't counted.
test("counts added and removed lines", () => {
  expect(diffStat(`--- a\n+++ b\n${HUNK}\n-b\n+c\n+d\n`)).toEqual({ added: 2, removed: 1 });
  expect(diffStat(undefined)).toEqual({ added: 0, removed: 0 });
});
