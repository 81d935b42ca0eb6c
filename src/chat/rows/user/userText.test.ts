import { expect, test } from "vitest";
import { USER_MSG_FOLD, userFold } from "./userText";

const lines = (count: number) => Array(count).fill("a").join("\n");

test.each([
  ["24 lines", lines(24), undefined, false],
  ["25 lines", lines(25), undefined, true],
  ["a paragraph that wraps to 30 lines", "a ".repeat(900), 30, true],
  ["short lines that were measured", lines(24), 24, false],
  ["one endless line", "a".repeat(USER_MSG_FOLD.chars + 1), 1, true],
])("%s", (_name, text, measured, long) => {
  const fold = userFold(text, measured);
  expect([fold.long, fold.keepLines]).toEqual([long, 19]);
  expect(fold.shown.length).toBeLessThanOrEqual(USER_MSG_FOLD.chars);
});
