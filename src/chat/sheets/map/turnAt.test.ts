import { expect, test } from "vitest";
import { turnAt } from "./turnAt";

const five = { max: 4, width: 320, thumb: 20 };

test.each([
  ["the first, left of it too", -40, five, 0],
  ["the third in the middle", 160, five, 2],
  ["the last, right of it too", 900, five, 4],
  ["nothing with a single turn", 160, { ...five, max: 0 }, undefined],
  ["nothing before the slider has a width", 0, { ...five, width: 0 }, undefined],
])("a finger on the slider picks %s", (_name, x, size, turn) => {
  expect(turnAt(x, size)).toBe(turn);
});
