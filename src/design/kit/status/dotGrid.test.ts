import { expect, test } from "vitest";
import { barAt, barCells, barColumns } from "./dotGrid";

test.each([
  [[2, 4, 8, 0, 3], 3, [3, 5, 10, 0, 0]],
  [[1, 2, 10], 1, [1, 2, 0]],
  [[0.01, 100, -5], undefined, [1, 10, 0]],
  [[], undefined, []],
])("%j drawn up to %s are %j cells high", (values, nowIdx, cells) => {
  expect(barCells(values, nowIdx)).toEqual(cells);
});

test.each([
  [300, 7, 6],
  [300, 14, 2],
  [300, 15, 1],
  [360, 3, 9],
])("in %i points each of %i bars has %i columns", (width, count, columns) => {
  expect(barColumns(width, count).columns).toBe(columns);
});

test("a finger picks no bar that isn't there", () => {
  const picked = [-20, 150, 400].map((x) => barAt(x, 300, 6, 2));
  expect(picked).toEqual([0, 2, 2]);
  expect(barAt(150, 300, 0, -1)).toBe(0);
});
