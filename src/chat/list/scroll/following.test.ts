import { createClock } from "@testing/clock";
import { expect, test } from "vitest";
import { nextFollowing, takeNew } from "./following";
import { createIndexScroller } from "./indexScroller";

test.each([
  ["dragged away", true, 81, true, false],
  ["pushed away by a new row", true, 300, false, true],
  ["still away", false, 81, false, false],
  ["back near the end", false, 80, true, true],
])("the list %s", (_name, following, offset, dragging, next) => {
  expect(nextFollowing(following, offset, dragging)).toBe(next);
});

test("a message counts as new once", () => {
  const seen = new Set<string>();
  const sends = [["a"], ["a"], ["b"], [], ["b"]];
  expect(sends.map((ids) => takeNew(seen, ids))).toEqual([true, false, true, false, true]);
});

test("the way to a row is corrected while heights become known and rows arrive", async () => {
  const { scheduler, advance } = createClock();
  const asked: number[] = [];
  const list = { scrollToIndex: ({ index }: { index: number }) => asked.push(index) };
  const scroller = createIndexScroller(() => list, { scheduler });
  let index = 900;
  scroller.scrollTo({ index: () => index });
  await advance(120);
  index = 901;
  await advance(240);
  expect([asked, scroller.isScrolling()]).toEqual([[900, 900, 901, 901], true]);
  await advance(120);
  expect(scroller.isScrolling()).toBe(false);

  scroller.scrollTo({ index: () => index });
  scroller.cancel();
  await advance(1000);
  expect([asked.length, scroller.isScrolling()]).toEqual([5, false]);
});
