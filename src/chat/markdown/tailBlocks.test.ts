import { expect, it } from "vitest";
import { closeTail } from "./tailBlocks";

it.each([
  ["**not closed", "**not closed**"],
  ["`code", "`code`"],
  ["**see `a", "**see `a`**"],
  ["**bold \n", "**bold** \n"],
  // The sign itself is just arriving.
  ["see **", "see **"],
  ["重要**", "重要**"],
  ["a `", "a `"],
  ["**bold*", "**bold**"],
  ["**a *b*", "**a *b***"],
  // Nothing is open here.
  ["**a** `b` ``c", "**a** `b` ``c"],
  ["2 ** 3", "2 ** 3"],
  ["***", "***"],
  ["```js\nlet a = `", "```js\nlet a = `"],
  ["1. a\n\n    ```js\n    2**3", "1. a\n\n    ```js\n    2**3"],
  ["> - ```js\n>   2**3", "> - ```js\n>   2**3"],
  // What stands in an earlier block stays there.
  ["```\n2**3 `\n```\n\nnext", "```\n2**3 `\n```\n\nnext"],
  ["2**3 and `\n\nnext", "2**3 and `\n\nnext"],
  ["- 2**3\n- **b", "- 2**3\n- **b**"],
])("%j", (text, closed) => {
  expect(closeTail(text)).toBe(closed);
});
