/*
 * Checks the arithmetic of a swipe with plain numbers.
 */
import { expect, test } from "vitest";
import { isSwipe, opensAt, swipeOffset } from "./rowSwipe";

// Equal travel both ways, as in (-9, 9), leaves the drag to the list.
test("a row takes only drags that go aside", () => {
  const claimed = (dx: number, dy: number) => isSwipe({ dx, dy });
  expect([claimed(-8, 0), claimed(-9, 0), claimed(9, 8), claimed(-9, 9)]).toEqual([
    false,
    true,
    true,
    false,
  ]);
});

test("a row follows the finger between its places, and gives way slowly beyond them", () => {
  // Past the ends, 40 / 4 = 10 and -128 - 30 / 3 = -138.
  expect([40, 0, -100, -128, -158].map((x) => swipeOffset(x, 128))).toEqual([
    10, 0, -100, -128, -138,
  ]);
  expect([opensAt(-64, 128), opensAt(-65, 128)]).toEqual([false, true]);
});
