/*
 * Checks that extractPrLinks lists a repeated link once, in order of first appearance, ends it at
 * the number's digits and passes over the issue link.
 */
import { expect, test } from "vitest";
import { extractPrLinks } from "./prLinks";

test("each pull request is listed once, without what follows its number", () => {
  const first = "https://github.com/acme/web.app/pull/12";
  const second = "https://github.com/acme/api_v2/pull/7";
  const text = `Opened ${first}. See [it](${second}/files), ${first} and https://github.com/acme/api/issues/3`;
  expect(extractPrLinks(text)).toEqual([first, second]);
  expect(extractPrLinks("none")).toEqual([]);
});
