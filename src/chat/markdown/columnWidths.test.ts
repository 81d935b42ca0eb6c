import { expect, it } from "vitest";
import { columnWidths } from "./columnWidths";
import type { TableCell } from "./nodes";
import { parseInline } from "./parseInline";

const cell = (text: string): TableCell => ({ text, tokens: parseInline(text) });

it.each([
  ["Name", "hello world", 90],
  ["宽".repeat(8), "", 125],
  ["宽".repeat(40), "", 220],
  ["", "", 36],
  // Code is counted at its own size, with the space around it.
  ["", "`hello world`", 92],
  // The widest line counts.
  ["", "hello\nhello world\n**hello**", 90],
  ["", "🎉🎉🎉", 45],
])("%j over %j", (header, body, width) => {
  const metrics = { fontSize: 14, codeSize: 12, codePad: 8 };
  expect(columnWidths([cell(header)], [[cell(body)]], metrics)).toEqual([width]);
});
