import { expect, test } from "vitest";
import { formatBytes } from "./quantities";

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
