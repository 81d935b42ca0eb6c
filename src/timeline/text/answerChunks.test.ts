import { cpuTime } from "@testing/cpuTime";
import { expect, test } from "vitest";
import { type ChunkedAnswer, hashText, splitAnswerChunks } from "./answerChunks";

const paragraph = (length: number) => `${"word ".repeat(length / 5 - 1)}end.\n`;
const long = paragraph(1600);

function lengths(text: string): number[] {
  const { chunks } = splitAnswerChunks(text);
  expect(chunks.map((chunk) => chunk.markdown).join("")).toBe(text);
  return chunks.map((chunk) => chunk.markdown.length);
}

test("cuts at the first blank line from 1500 characters on", () => {
  const block = `${paragraph(500)}\n`;
  expect(lengths(block.repeat(7))).toEqual([block.length * 3, block.length * 3, block.length]);
  expect(lengths("a".repeat(1500))).toEqual([1500]);
  expect(lengths("a\n".repeat(2500))).toEqual([5000]);
  expect(splitAnswerChunks("")).toEqual({ chunks: [], committed: 0, committedLength: 0 });
});

test.each([
  ["before a blank line at the end", `${long}\n`],
  ["before an indented line", `${long}\n  more of the list item\n`],
  ["inside a fence", `\`\`\`\`md\n${long}\n\`\`\`\n\n~~~~\n\nstill code`],
  ["inside an HTML block", `<DIV class="a">\n${long}\ntext`],
  ["inside an HTML comment", `<!-- a <div>\n${long}\ntext`],
])("doesn't cut %s", (_name, text) => {
  expect(lengths(text)).toHaveLength(1);
});

test.each([
  ["after a fence", `~~~ a\`b\n${long}\n~~~~\n\ntext`],
  ["after a line that only looks like a fence", `\`\`\` a\`b\n${long}\ntext`],
  ["after a closed HTML block", `<div>\n${long}\n</div>\n\ntext`],
  ["after a tag that closes itself", `<div/>\n${long}\ntext`],
  ["after a tag in inline code", `Use \`<div>\` here\n${long}\ntext`],
  ["after a tag in a comment", `<!-- <div> --> a\n${long}\ntext`],
  ["in an HTML block that goes on and on", `<div>\n${`${long}\n`.repeat(8)}text`],
])("cuts %s", (_name, text) => {
  expect(lengths(text)).toHaveLength(2);
});

test("a text that grows piece by piece is cut like the whole, and final chunks stay the same", () => {
  const parts = [
    paragraph(200),
    "\n",
    "  - item\n",
    "\n\n",
    "```ts\nconst a = 1;\n\n```\n",
    "<div>\n\n</div>\n",
  ];
  let seed = 7;
  const random = (below: number) => {
    seed = (seed * 48271) % 2147483647;
    return seed % below;
  };
  const text = Array.from({ length: 400 }, () => parts[random(parts.length)]).join("");
  const whole = splitAnswerChunks(text);
  expect(whole.committed).toBeGreaterThan(5);

  let grown: ChunkedAnswer | undefined;
  for (let end = 0; end < text.length; ) {
    end = Math.min(text.length, end + 1 + random(60));
    const next = splitAnswerChunks(text.slice(0, end), grown);
    for (let i = 0; i < (grown?.committed ?? 0); i++) expect(next.chunks[i]).toBe(grown?.chunks[i]);
    grown = next;
  }
  expect(grown).toEqual(whole);
});

test("another text is cut afresh, a shorter one keeps what it still holds", () => {
  const first = splitAnswerChunks(`${long}\n${long}\nend`);
  const other = splitAnswerChunks(`x${long}\nend`, first);
  expect(other).toEqual(splitAnswerChunks(`x${long}\nend`));

  const shorter = splitAnswerChunks(`${long}\n${long}\n`, first);
  expect(shorter.chunks).toEqual(first.chunks.slice(0, 2));
  expect(shorter).toMatchObject({ committed: 1, committedLength: long.length + 1 });
});

test.each([
  ["", "811c9dc5"],
  ["a", "e40c292c"],
  ["foobar", "bf9cf968"],
])("hashes %j", (text, hash) => {
  expect(hashText(text)).toBe(hash);
});

test("lines made of tags and backticks take no long time", () => {
  const taken = cpuTime(() => {
    for (const piece of ["<div ", "`", "`a``", "<!--", "<!-- -->", "~"]) {
      splitAnswerChunks(`${piece.repeat(40_000)}\n${long}\nend`);
    }
  });
  expect(taken).toBeLessThan(2000);
});
