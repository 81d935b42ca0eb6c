import { describe, expect, it } from "vitest";
import type { InlineToken } from "./nodes";
import { parseInline } from "./parseInline";

/** Tokens in short: {strong}, <em>, ‹code›, ⏎ and [label→address]. */
const show = (tokens: readonly InlineToken[]): string =>
  tokens
    .map((token) => {
      if (token.type === "text") return token.text;
      if (token.type === "br") return "⏎";
      if (token.type === "codespan") return `‹${token.text}›`;
      const inner = show(token.tokens);
      if (token.type === "link") return `[${inner}→${token.href}]`;
      return token.type === "strong" ? `{${inner}}` : `<${inner}>`;
    })
    .join("");

describe("parseInline", () => {
  it.each([
    // Escapes and line breaks
    ["a\\*b\\* \\q", "a*b* \\q"],
    ["\\\\*a*", "\\<a>"],
    ["one\ntwo", "one⏎two"],
    // Code
    ["`a*b*c`", "‹a*b*c›"],
    ["``a `b` c``", "‹a `b` c›"],
    ["`` `a` ``", "‹`a`›"],
    ["`a``", "‹a›`"],
    ["`C:\\dir\\` and `b`", "‹C:\\dir\\› and ‹b›"],
    ["```a`` b", "```a`` b"],
    // Strong text and emphasis
    ["**a** and __b__", "{a} and {b}"],
    ["**重要：**先看这里", "{重要：}先看这里"],
    ["snake__case__name a_b_c _em_", "snake{case}name a_b_c <em>"],
    ["**not closed", "**not closed"],
    ["** a** 2 * 3 * 4", "** a** 2 * 3 * 4"],
    ["**a `**` b**", "{a ‹**› b}"],
    ["*see the **bold** word*", "<see the {bold} word>"],
    ["**see the *slanted***", "{see the <slanted>}"],
    ["***both***", "{<both>}"],
    ["***Note:** more*", "<{Note:} more>"],
    ["**a****b**", "{a}{b}"],
    ["**粗***斜*", "{粗}<斜>"],
    ["**a*", "*<a>"],
    ["Name: ____ Date: ____", "Name: ____ Date: ____"],
    // Links
    ['[a **b**](/c_d_e "title").', "[a {b}→/c_d_e]."],
    ["![alt](img.png)", "![alt→img.png]"],
    ["[Rust](https://x.org/Rust_(lang))", "[Rust→https://x.org/Rust_(lang)]"],
    ["[a](b c) [d] [e](f)", "[a](b c) [d] [e→f]"],
    ["[https://a.io](https://a.io)", "[https://a.io→https://a.io]"],
    ["<https://a.io/?q=(1)>", "[https://a.io/?q=(1)→https://a.io/?q=(1)]"],
    ["See https://a.io/b_c_d.", "See [https://a.io/b_c_d→https://a.io/b_c_d]."],
    ["(https://a.io) x:https://a.io", "([https://a.io→https://a.io]) x:https://a.io"],
    [
      "见 https://a.io/文，然后（https://b.io）。",
      "见 [https://a.io/文→https://a.io/文]，然后（[https://b.io→https://b.io]）。",
    ],
    ["**https://a.io**", "{[https://a.io→https://a.io]}"],
  ])("%j", (text, shown) => {
    expect(show(parseInline(text))).toBe(shown);
  });
});
