import {
  endsCode,
  isBlankLine,
  isIndented,
  isQuote,
  isRule,
  readFence,
  readHeading,
  readItem,
  startsBlock,
  startsNonItem,
  withoutQuoteSign,
} from "./lineKinds";
import type { BlockNode, ListItem, ListNode, TableCell } from "./nodes";
import { parseInline } from "./parseInline";
import { readTableStart, splitCells } from "./tableCells";

/** Quotes and lists within each other; deeper text is a paragraph. */
const MAX_DEPTH = 16;

/**
 * The Markdown that agents write: fenced code, headings, rules, quotes, lists, tables and paragraphs.
 * Each line break within a paragraph is kept.
 */
export function parseBlocks(markdown: string): BlockNode[] {
  const text = markdown.includes("\r") ? markdown.replace(/\r\n?/g, "\n") : markdown;
  return readBlocks(text.split("\n"), 0);
}

/** A block and the index of the line behind it. */
type Read = { readonly node: BlockNode; readonly end: number };

type Lines = readonly string[];

function readBlocks(lines: Lines, depth: number): BlockNode[] {
  const nodes: BlockNode[] = [];
  let at = 0;
  while (at < lines.length) {
    if (isBlankLine(lines[at] ?? "")) {
      at += 1;
      continue;
    }
    const { node, end } =
      depth < MAX_DEPTH ? readBlock(lines, at, depth) : readText(lines, at, lines.length);
    nodes.push(node);
    at = end;
  }
  return nodes;
}

function readBlock(lines: Lines, at: number, depth: number): Read {
  const line = lines[at] ?? "";
  if (startsBlock(line)) {
    const fence = readFence(line);
    if (fence) return readCode(lines, at, fence);
    const heading = readHeading(line);
    if (heading) {
      const tokens = parseInline(heading.text);
      return { node: { type: "heading", raw: line, depth: heading.depth, tokens }, end: at + 1 };
    }
    if (isRule(line)) return { node: { type: "hr", raw: line }, end: at + 1 };
    return isQuote(line) ? readQuote(lines, at, depth) : readList(lines, at, depth);
  }
  return readTable(lines, at) ?? readText(lines, at, paragraphEnd(lines, at));
}

const rawOf = (lines: Lines, from: number, to: number) => lines.slice(from, to).join("\n");

function readText(lines: Lines, at: number, end: number): Read {
  const raw = rawOf(lines, at, end);
  return { node: { type: "paragraph", raw, tokens: parseInline(raw) }, end };
}

function paragraphEnd(lines: Lines, at: number): number {
  let end = at + 1;
  for (; end < lines.length; end += 1) {
    const line = lines[end] ?? "";
    if (isBlankLine(line) || startsBlock(line) || readTableStart(line, lines[end + 1])) break;
  }
  return end;
}

function readCode(lines: Lines, at: number, { run, lang }: { run: string; lang: string }): Read {
  let close = at + 1;
  while (close < lines.length && !endsCode(lines[close] ?? "", run)) close += 1;
  const open = close === lines.length;
  const end = open ? close : close + 1;
  const code = {
    type: "code",
    raw: rawOf(lines, at, end),
    lang,
    text: rawOf(lines, at + 1, close),
  } as const;
  return { node: open ? { ...code, open } : code, end };
}

/** Up to a blank line everything belongs to the quote, with or without its sign. */
function readQuote(lines: Lines, at: number, depth: number): Read {
  let end = at + 1;
  while (end < lines.length && !isBlankLine(lines[end] ?? "")) end += 1;
  const inner = lines.slice(at, end).map(withoutQuoteSign);
  const tokens = readBlocks(inner, depth + 1);
  return { node: { type: "blockquote", raw: rawOf(lines, at, end), tokens }, end };
}

function readTable(lines: Lines, at: number): Read | undefined {
  const align = readTableStart(lines[at] ?? "", lines[at + 1]);
  if (!align) return undefined;
  let end = at + 2;
  while (end < lines.length && !isBlankLine(lines[end] ?? "") && !startsBlock(lines[end] ?? "")) {
    end += 1;
  }
  const cells = (line: string): TableCell[] => {
    const texts = splitCells(line);
    return align.map((_, column) => {
      const text = texts[column] ?? "";
      return { text, tokens: parseInline(text) };
    });
  };
  const header = cells(lines[at] ?? "");
  const rows = lines.slice(at + 2, end).map(cells);
  return { node: { type: "table", raw: rawOf(lines, at, end), align, header, rows }, end };
}

function readList(lines: Lines, at: number, depth: number): Read {
  let end = at + 1;
  for (; end < lines.length; end += 1) {
    const line = lines[end] ?? "";
    // After a blank line the list goes on only with a line that plainly belongs to it.
    const blank = isBlankLine(line);
    const next = blank ? lines[end + 1] : line;
    if (next === undefined) break;
    const belongs = readItem(next) !== undefined || isIndented(next);
    if (!belongs && (blank || startsNonItem(line))) break;
  }
  return { node: parseList(lines.slice(at, end), depth), end };
}

/** Lines of which the first begins an item. */
export function parseList(lines: Lines, depth = 0): ListNode {
  const first = readItem(lines[0] ?? "");
  const ordered = first?.number !== undefined;
  const items: string[][] = [];
  /** How far the lines of the current item are indented. */
  let indent = 0;
  for (const line of lines) {
    const item = readItem(line);
    const isNext =
      item && (item.number !== undefined) === ordered && item.indent <= (first?.indent ?? 0) + 1;
    if (isNext) {
      items.push([item.text]);
      indent = 0;
    } else {
      const spaces = Math.min(4, line.length - line.replace(/^ +/, "").length);
      // All lines move by as much as the first one, which keeps lists in lists and code in shape.
      if (indent === 0 && !isBlankLine(line)) indent = spaces;
      items.at(-1)?.push(line.slice(Math.min(indent, spaces)));
    }
  }
  return {
    type: "list",
    raw: lines.join("\n"),
    ordered,
    start: first?.number ?? 1,
    items: items.map((item) => listItem(item, depth)),
  };
}

const TASK = /^\[([ xX])\][ \t]+/;

function listItem([first = "", ...more]: Lines, depth: number): ListItem {
  const task = TASK.exec(first);
  const text = task ? first.slice(task[0].length) : first;
  const state = task ? { task: true, checked: task[1] !== " " } : { task: false };
  if (more.every(isBlankLine)) {
    const tokens = [{ type: "text", raw: text, tokens: parseInline(text) } as const];
    return { type: "list_item", ...state, tokens };
  }
  const tokens = readBlocks([text, ...more], depth + 1).map((node) =>
    node.type === "paragraph" ? { ...node, type: "text" as const } : node,
  );
  return { type: "list_item", ...state, tokens };
}
