import { opensFence, readFenceLine } from "@/timeline/text/codeFence";

/** What a line of Markdown is, as far as the line alone tells. */

export const isBlankLine = (line: string) => line.trim() === "";

/** The run of backticks or tildes that opens code, and the language behind it. */
export function readFence(line: string): { run: string; lang: string } | undefined {
  const fence = readFenceLine(line);
  if (!fence || !opensFence(fence)) return undefined;
  return { run: fence.run, lang: /^[^\s`]*/.exec(fence.info.trimStart())?.[0] ?? "" };
}

/** Whether the line closes the code that `run` opened, however far it is indented. */
export function endsCode(line: string, run: string): boolean {
  const fence = line.trim();
  return fence.startsWith(run) && fence.replaceAll(run.charAt(0), "") === "";
}

const HEADING = /^ {0,3}(#{1,6})(?:[ \t]([\s\S]*))?$/;

export function readHeading(line: string): { depth: number; text: string } | undefined {
  const [, signs, behind = ""] = HEADING.exec(line) ?? [];
  if (!signs) return undefined;
  let end = behind.length;
  while (" \t#".includes(behind.charAt(end - 1)) && end > 0) end -= 1;
  return { depth: signs.length, text: behind.slice(0, end).trimStart() };
}

const RULE = /^ {0,3}(?:(?:-[ \t]*){3,}|(?:\*[ \t]*){3,}|(?:_[ \t]*){3,})$/;

export const isRule = (line: string) => RULE.test(line);

const QUOTE = /^ {0,3}> ?/;

export const isQuote = (line: string) => QUOTE.test(line);
export const withoutQuoteSign = (line: string) => line.replace(QUOTE, "");

export type ItemLine = {
  indent: number;
  /** Of ordered items only. */
  number?: number;
  text: string;
};

const ITEM = /^( {0,3})(?:[-*+]|(\d{1,9})[.)])[ \t]+([\s\S]*)$/;

export function readItem(line: string): ItemLine | undefined {
  const match = ITEM.exec(line);
  if (!match) return undefined;
  const [, indent = "", digits, text = ""] = match;
  return { indent: indent.length, number: digits ? Number(digits) : undefined, text };
}

const isItem = (line: string) => ITEM.test(line);

/** Belongs to the list item above it, whatever it holds. */
export const isIndented = (line: string) => /^\s{2,}\S/.test(line);

/** Most lines are plain text, which shows in their first letter. */
const MAY_START_BLOCK = /^ {0,3}[`~#>*+_\-\d]/;

/** Whether a line begins something by itself, so that the text above it ends. */
export const startsBlock = (line: string) =>
  MAY_START_BLOCK.test(line) && (startsOther(line) || isItem(line));

/** A line that ends even a list. */
export const startsNonItem = (line: string) => MAY_START_BLOCK.test(line) && startsOther(line);

const startsOther = (line: string) =>
  readFence(line) !== undefined || HEADING.test(line) || isRule(line) || isQuote(line);
