import { beforeEach, expect, it } from "vitest";
import { blocksFor, clearBlockCache } from "./blocksFor";

beforeEach(clearBlockCache);

const textOf = (text: string, hash: string) => blocksFor(text, hash)[0]?.raw;

it("parses a text once, and never takes another one with the same key for it", () => {
  const first = blocksFor("first", "k");
  expect(blocksFor("first", "k")).toBe(first);
  expect(textOf("other", "k")).toBe("other");
  expect(textOf("first", "k")).toBe("first");
});

it("forgets what was not used for longest", () => {
  const kept = blocksFor("kept", "kept");
  const lost = blocksFor("lost", "lost");
  for (let index = 0; index < 1999; index += 1) {
    blocksFor("more", `${index}`);
    if (index === 1000) blocksFor("kept", "kept");
  }
  expect(blocksFor("kept", "kept")).toBe(kept);
  expect(blocksFor("lost", "lost")).not.toBe(lost);
});
