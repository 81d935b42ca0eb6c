import { expect, test } from "vitest";
import { applyResult, dictationText, joinText, startDictation } from "./dictationText";

test.each([
  ["Hello", "  world", "Hello world"],
  ["你好", "世界", "你好世界"],
  ["Hello", "世界", "Hello世界"],
  ["好。", "Next", "好。Next"],
  ["好！", "Next", "好！Next"],
  ["line\n", " next", "line\nnext"],
  ["𠀀", "𠀁", "𠀀 𠀁"],
  ["", " first", "first"],
  ["only ", "\u3000", "only "],
])("%j and %j are joined as %j", (a, b, joined) => {
  expect(joinText(a, b)).toBe(joined);
});

/** A result that ends in "!" is final. */
test.each([
  ["a guess gives way to the next", ["run", "ran the"], "So ran the"],
  ["phrases follow each other", ["run", "Run it.!", " then"], "So Run it. then"],
  ["a final result that comes twice counts once", ["go!", " go !"], "So go"],
  ["a phrase that is spoken twice counts twice", ["go!", "go", "go!"], "So go go"],
  ["an empty final result confirms the guess", ["run", " !", "run!", "it"], "So run it"],
  ["silence leaves the text alone", [" ", "!"], "So"],
])("%s", (_, results, text) => {
  const state = results.reduce(
    (before, result) => applyResult(before, result.replace(/!$/, ""), result.endsWith("!")),
    startDictation("So"),
  );
  expect(dictationText(state)).toBe(text);
});
