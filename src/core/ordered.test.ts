import { expect, test } from "vitest";
import { ordered } from "./ordered";

test.each([
  [[]],
  [[1, 2, 3]],
  [[3, 2, 1]],
  [[5, 1, 2, 3, 4]],
  [[1, 2, 9, 3, 4, 0, 8]],
  [[2, 1, 2, 1]],
])("%j is put in order", (items) => {
  expect(ordered(items, (a, b) => a - b)).toEqual([...items].sort((a, b) => a - b));
});

test("one that has moved costs about as many comparisons as there are items", () => {
  const items = Array.from({ length: 1000 }, (_, at) => at);
  items.splice(500, 1, -1);
  let comparisons = 0;
  ordered(items, (a, b) => {
    comparisons += 1;
    return a - b;
  });
  expect(comparisons).toBeLessThan(2100);
});
