import { expect, test } from "vitest";
import { fmtTokens, formatBytes, usd } from "./quantities";

test.each([
  [undefined, ""],
  [-1, ""],
  [0, "0 B"],
  [1024, "1 KB"],
  [1536, "1.5 KB"],
  [1024 ** 2 - 1, "1024 KB"],
  [1024 ** 5, "1024 TB"],
])("%s bytes read “%s”", (bytes, text) => {
  expect(formatBytes(bytes)).toBe(text);
});

test.each([
  [undefined, "0"],
  [-5, "0"],
  [41.6, "42"],
  [999, "999"],
  [1000, "1K"],
  [1150, "1.2K"],
  [99_950, "100K"],
  [123_456, "123K"],
  [999_999, "1000K"],
  [1_234_567, "1.2M"],
  [5e9, "5B"],
])("%s tokens read “%s”", (tokens, text) => {
  expect(fmtTokens(tokens)).toBe(text);
});

test.each([
  [undefined, "$0"],
  [3, "$3"],
  [2.5, "$2.50"],
])("%s dollars read “%s”", (dollars, text) => {
  expect(usd(dollars)).toBe(text);
});
