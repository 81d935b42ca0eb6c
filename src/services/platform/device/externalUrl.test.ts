/*
 * Checks which addresses may be handed to the system and which `safeUrl` lets through; only the
 * latter accepts relative ones.
 */
import { expect, test } from "vitest";
import { externalUrl, safeUrl } from "./externalUrl";

test.each([
  [" https://docs.example/a b?c=%E4%B8%AD#d\n", "https://docs.example/a b?c=%E4%B8%AD#d"],
  ["\u0001 https://docs.example\u0000", "https://docs.example"],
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

// The check is repeated on the decoded text, where `%73` and `%3A` spell out `javascript:`. `100%`
// can't be decoded, so it is judged as it stands and kept.
test.each([
  [" /settings?a=1 ", "/settings?a=1"],
  ["java%73cript%3Aalert(1)", ""],
  ["java%E2%80%8Bscript%3Aalert(1)", ""],
  ["/\\evil.example", ""],
  ["100%", "100%"],
])("%j is safe as %j", (address, safe) => {
  expect(safeUrl(address)).toBe(safe);
});
