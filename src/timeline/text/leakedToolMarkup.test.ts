/*
 * Checks what stripLeakedToolMarkup takes out, what it leaves and what it holds back while an
 * answer is still arriving. The tags are put together from TOOL_MARKUP, so the cases follow its
 * names and no whole tag stands here. Closed markup and mere mentions must read the same with and
 * without streaming; the later cases cover open markup, where the two differ.
 */
import { cpuTime } from "@testing/cpuTime";
import { describe, expect, test } from "vitest";
import { stripLeakedToolMarkup, TOOL_MARKUP } from "./leakedToolMarkup";

/** Tags with and without the namespace must read alike, so every case runs both ways. */
describe.each([TOOL_MARKUP.namespace, ""])("with the prefix %j", (prefix) => {
  const open = (name: string, attributes = "") => `<${prefix}${name}${attributes}>`;
  const close = (name: string) => `</${prefix}${name}>`;
  const blockOpen = open(TOOL_MARKUP.block);
  const blockClose = close(TOOL_MARKUP.block);
  const callOpen = open(TOOL_MARKUP.call, ' name="x"');
  const callClose = close(TOOL_MARKUP.call);
  const call = `${callOpen}\n{"a": 1}\n${callClose}`;
  const block = `${blockOpen}\n${call}\n${blockClose}`;

  // In the fence case the search for the block's end skips the closing tag between the tildes and
  // finds none. Only the bare opening tag goes, and the fence stays whole.
  test.each([
    ["a block between paragraphs", `one\n\n\n${block}\n\n\ntwo`, "one\n\ntwo"],
    ["several elements in a row", `one\n${block}\n\n  ${call}\ntwo`, "one\n\ntwo"],
    ["nothing but a block", `\n${block}\n`, ""],
    ["text behind the closing tag", `one\n${block} two`, "one\n\n two"],
    ["a closing block line alone", `one\n${blockClose}\ntwo`, "one\n\ntwo"],
    ["an open block around closed calls", `one\n${blockOpen}\n${call}\ntwo`, "one\n\ntwo"],
    ["a block inside an open block", `one\n${blockOpen}a\n${block}\ntwo`, "one\n\na\n\ntwo"],
    [
      "a closing tag that only stands in a fence",
      `${blockOpen}\n~~~\n${blockClose}\n~~~\nx`,
      `~~~\n${blockClose}\n~~~\nx`,
    ],
  ])("takes out %s", (_name, text, left) => {
    expect(stripLeakedToolMarkup(text)).toBe(left);
    expect(stripLeakedToolMarkup(text, { streaming: true })).toBe(left);
  });

  // Four spaces are one more than a tag may be indented by. A closing call tag is dropped only as
  // part of a whole call, unlike a closing block tag on its own line.
  test.each([
    ["tags inside a line", `Use ${callOpen} here`],
    ["deeply indented tags", `    ${callOpen}\n    ${callClose}`],
    ["markup in a fence", `\`\`\`xml\n${blockOpen}\n${callOpen}\n\`\`\`\ndone`],
    ["a closing call tag alone", `one\n${callClose}\ntwo`],
  ])("leaves %s", (_name, text) => {
    expect(stripLeakedToolMarkup(text)).toBe(text);
    expect(stripLeakedToolMarkup(text, { streaming: true })).toBe(text);
  });

  // Cutting three characters off the call tag leaves it without ">", which is what marks a last
  // line as still arriving.
  test.each([
    ["an open call", `one\n\n${callOpen}\nmore`, "one"],
    ["an open call in an open block", `one\n\n${blockOpen}\n${callOpen}`, "one"],
    ["the first characters of a tag", `one\n${callOpen.slice(0, 4)}`, "one"],
    ["a single less-than sign", "one\n\n<", "one"],
    ["a tag without its end", `one\n${callOpen.slice(0, -3)}`, "one"],
    [
      "a closing block tag without its end",
      `${blockOpen}\n${call}\n${blockClose.slice(0, -2)}`,
      "",
    ],
  ])("hides what is still arriving: %s", (_name, text, left) => {
    expect(stripLeakedToolMarkup(text, { streaming: true })).toBe(left);
  });

  // Streaming is off by default, so neither the open call nor the "<" in the last line is held
  // back.
  test("an open call stays in a text that has ended", () => {
    const text = `one\n${callOpen}\nmore\n<`;
    expect(stripLeakedToolMarkup(text)).toBe(text);
  });

  // The first text would be slow if each of the 10 000 block tags in its first line searched all
  // lines below for an end; one failed search has to do for the whole line. In the second, the
  // search for a call's end must stop at the next opening tag.
  test("a long line of open tags takes no long time", () => {
    const taken = cpuTime(() => {
      stripLeakedToolMarkup(`${blockOpen.repeat(10_000)}\n${"text\n".repeat(10_000)}`);
      stripLeakedToolMarkup(`${callOpen}\n`.repeat(10_000));
    });
    expect(taken).toBeLessThan(1500);
  });
});
