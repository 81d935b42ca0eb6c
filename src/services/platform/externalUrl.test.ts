/*
 * Pins down which addresses `externalUrl` lets out, and that it returns them as written apart from
 * trimming.
 */
import { expect, test } from "vitest";
import { externalUrl } from "./externalUrl";

// The zero-width cases fail because the visible text must already start with the scheme, before
// hidden characters are removed.
test.each([
  [" https://docs.example/a b?c=%E4%B8%AD#d\n", "https://docs.example/a b?c=%E4%B8%AD#d"],
  ["MAILTO:help@example.com", "MAILTO:help@example.com"],
  ["https://", undefined],
  ["/settings", undefined],
  ["//evil.example", undefined],
  ["\\\\evil.example", undefined],
  ["javascript:alert(1)", undefined],
  ["javascript%3Aalert(1)", undefined],
  ["java\u200bscript:alert(1)", undefined],
  ["ht\u200btps://docs.example", undefined],
  ["data:text/html,x", undefined],
  ["", undefined],
  [undefined, undefined],
])("%j is opened as %j", (address, opened) => {
  expect(externalUrl(address)).toBe(opened);
});
