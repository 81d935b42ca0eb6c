import { describe, expect, it } from "vitest";
import { type BlockNode, type InlineToken, inlineText } from "./nodes";
import { parseBlocks } from "./parseBlocks";
import { tailBlocks } from "./tailBlocks";

const words = (tokens: readonly InlineToken[]) => inlineText(tokens).replaceAll("\n", "⏎");

/** Blocks in short, one within the other: p(text), h2(text), ul(…), code:ts(text) and so on. */
function show(blocks: readonly BlockNode[]): string {
  return blocks.map(showBlock).join(" ");
}

function showBlock(block: BlockNode): string {
  switch (block.type) {
    case "paragraph":
      return `p(${words(block.tokens)})`;
    case "text":
      return words(block.tokens);
    case "heading":
      return `h${block.depth}(${words(block.tokens)})`;
    case "hr":
      return "hr";
    case "code":
      return `code:${block.lang}(${block.text}${block.open ? "…" : ""})`;
    case "blockquote":
      return `quote(${show(block.tokens)})`;
    case "list": {
      const items = block.items.map(({ task, checked, tokens }) => {
        const box = checked ? "☑" : "☐";
        return (task ? box : "") + show(tokens);
      });
      return `${block.ordered ? `ol${block.start}` : "ul"}(${items.join(" | ")})`;
    }
    case "table": {
      const rows = [block.header, ...block.rows].map((row) =>
        row.map(({ tokens }) => words(tokens)).join(","),
      );
      return `table:${block.align.map((align) => align?.[0] ?? "-").join("")}(${rows.join(" | ")})`;
    }
  }
}

describe("parseBlocks", () => {
  it.each([
    [" \n\n", ""],
    ["a\r\n    b\n\nc", "p(a⏎    b) p(c)"],
    // Headings and rules
    ["# Done#\n###### x\n#tag\n####### y", "h1(Done) h6(x) p(#tag⏎####### y)"],
    ["a\n---\n* * *\n- - -", "p(a) hr hr hr"],
    // Code
    ["```js\na\n\n# b", "code:js(a\n\n# b…)"],
    ["`````\n````\n`````` \nafter", "code:(````) p(after)"],
    ["~~~ts title\n```\n~~~", "code:ts(```)"],
    ["```\na\n``` b\n```", "code:(a\n``` b)"],
    ["  ```\na\n      ```\nb", "code:(a) p(b)"],
    ["```x``` y", "p(x y)"],
    // Quotes
    ["> q1\nlazy\n\nafter", "quote(p(q1⏎lazy)) p(after)"],
    ["> a\n>\n> > b\n> ```\n> c", "quote(p(a) quote(p(b) code:(c…)))"],
    // Lists
    ["- a\n  - b\n- c", "ul(a ul(b) | c)"],
    ["- a\n  - b\n    - c\n  - d", "ul(a ul(b ul(c) | d))"],
    ["1. a\n    - b\n        - c\n2. d", "ol1(a ul(b ul(c)) | d)"],
    ["1. a\n- b", "ol1(a ul(b))"],
    ["3. x\n7. y", "ol3(x | y)"],
    ["- a\nmore\n* b", "ul(a⏎more | b)"],
    ["- a\n\t- b", "ul(a⏎\t- b)"],
    ["- [x] done\n- [ ] open\n- [x]done", "ul(☑done | ☐open | [x]done)"],
    ["- a\n\n- b\n\n  more\n\nafter", "ul(a | b more) p(after)"],
    ["1. a\n   ```py\n   if x:\n       y\n   ```\n2. b", "ol1(a code:py(if x:\n    y) | b)"],
    ["- a\n# b", "ul(a) h1(b)"],
    // Tables
    ["| a |\n---", "table:-(a)"],
    ["a | b\n--|:-:\n1\n2 | 3 | 4\n\nafter", "table:-c(a,b | 1, | 2,3) p(after)"],
    ["a | b\na | b", "p(a | b⏎a | b)"],
    ["text\n| a | b |\n|:--|--:|\n- c", "p(text) table:lr(a,b) ul(c)"],
    ["x \\| y | z\n-|-", "table:--(x | y,z)"],
  ])("%j", (text, shown) => {
    expect(show(parseBlocks(text))).toBe(shown);
  });

  it("keeps each text at hand as it was written", () => {
    expect(parseBlocks("- a\n\n**b**")).toEqual([
      {
        type: "list",
        raw: "- a",
        ordered: false,
        start: 1,
        items: [
          {
            type: "list_item",
            task: false,
            tokens: [{ type: "text", raw: "a", tokens: [{ type: "text", text: "a" }] }],
          },
        ],
      },
      {
        type: "paragraph",
        raw: "**b**",
        tokens: [{ type: "strong", tokens: [{ type: "text", text: "b" }] }],
      },
    ]);
  });
});

/** What tempts a parser to search to the end again and again, or to call itself for each sign. */
const HOSTILE = [
  "**a ",
  "*a ",
  "_a _b",
  "a**b*c",
  "*a **b ",
  "`a``b",
  "[",
  "[a](b",
  '[a](b "c ',
  "<https://a",
  "https://a.b*",
  "**https://a**",
  "\\",
  "#",
  "# ",
  "- ",
  "> ",
  ">",
  "- - a",
  "|",
  "|-",
  "a | b\n",
  "> a\n",
  "- a\n",
  "- a\n  b\n\n",
  "```\n",
  "\n",
  " ",
  "a ",
];

describe("any text", () => {
  const LENGTH = 200_000;

  it.each([
    ...HOSTILE.map((piece) => [piece, piece.repeat(LENGTH / piece.length)]),
    [
      "ever longer code signs",
      Array.from({ length: 600 }, (_, i) => "`".repeat(600 - i)).join(" "),
    ],
    ["a table's line with blanks", `a|b\n-|-${" ".repeat(LENGTH)}a`],
    ["ever deeper lists", Array.from({ length: 600 }, (_, i) => `${" ".repeat(i)}- a`).join("\n")],
    [
      "a wide table",
      `${"|a".repeat(LENGTH / 6)}\n${"|-".repeat(LENGTH / 6)}\n${"a\n".repeat(LENGTH / 6)}`,
    ],
  ])("is parsed in time linear to its length: %j", (_, text) => {
    const start = performance.now();
    tailBlocks(text);
    // Linear work takes a hundredth of this on an idle machine, quadratic work minutes.
    expect(performance.now() - start).toBeLessThan(10_000);
  });

  it("shows every word, wherever it breaks off", () => {
    const signs = ["**", "*", "_", " `", "> ", "- ", "1. ", "\n", "\n\n", "\n```\n", "    "];
    const more = ["[", "]", "\\", "\n# ", "|", " ", "https://a.io/", "\n***\n", " ~", "[x] "];
    const pieces = [...signs, ...more];
    let seed = 7;
    const pick = () => {
      seed = (seed * 48271) % 2147483647;
      return pieces[seed % pieces.length] ?? "";
    };
    for (let round = 0; round < 500; round += 1) {
      let text = "";
      for (let word = 0; word < 12; word += 1) {
        text += `${pick()}${pick()}w${word}${pick()}`;
        const shown = show(tailBlocks(text));
        const missing = text.match(/w\d+/g)?.filter((one) => !shown.includes(one));
        expect(missing, text).toEqual([]);
      }
    }
  });
});
