import { expect, test } from "vitest";
import { restAfterDrag, sheetRests } from "./sheetRests";

test("heights follow the window, the lowest first", () => {
  expect(sheetRests([1, 0.6], 900)).toEqual([540, 900]);
  expect(sheetRests(undefined, 900)).toEqual([876]);
  expect(sheetRests("fitToContents", 900)).toEqual([]);
  expect(sheetRests([0.6, 1], 480)).toEqual([480]);
  expect(sheetRests([0.6, 1], 256)).toEqual([256]);
});

test.each([
  ["slowly a bit down, it goes back", 500, 0, 540],
  ["slowly more than half down, it closes", 250, 0, 0],
  ["flicked down from the top, it takes the next height", 800, 1, 540],
  ["flicked down from the lowest, it closes", 530, 1, 0],
  ["flicked up, it grows", 560, -1, 900],
  ["flicked up at the top, it stays", 900, -1, 900],
])("%s", (_, height, speedDown, rest) => {
  expect(restAfterDrag([540, 900], height, speedDown)).toBe(rest);
});
