import { endsCode, isBlankLine, isRule, readFence, startsBlock } from "./lineKinds";
import type { BlockNode } from "./nodes";
import { parseBlocks } from "./parseBlocks";

/** The blocks of a text that is still arriving. */
export const tailBlocks = (text: string): BlockNode[] => parseBlocks(closeTail(text));

/**
 * Closes the inline code or strong text in which an arriving text breaks off, so that the raw
 * delimiters don't show until the rest is here. Only the last block counts: nothing reaches across
 * blocks.
 */
export function closeTail(text: string): string {
  const lines = text.split("\n");
  if (isInFence(lines)) return text;
  const last = lastBlock(lines);
  if (isRule(last)) return text;

  // A closing delimiter can't follow white space.
  const written = text.trimEnd();
  const blanks = text.slice(written.length);
  const openCode = count(last.replace(/`{2,}/g, ""), /`/g) % 2 === 1;
  if (openCode && written.endsWith("`")) return text;
  const code = openCode ? "`" : "";
  return written + code + missingStrong(last.trimEnd() + code) + blanks;
}

/** Blanks and the signs of the lists and quotes that a line stands in. */
const AROUND = /^(?:[\s>]|[-*+]\s|\d{1,9}[.)]\s)+/;

function isInFence(lines: readonly string[]): boolean {
  let open: string | undefined;
  for (const line of lines) {
    const inner = line.replace(AROUND, "");
    if (open === undefined) open = readFence(inner)?.run;
    else if (endsCode(inner, open)) open = undefined;
  }
  return open !== undefined;
}

function lastBlock(lines: readonly string[]): string {
  let start = lines.length - 1;
  while (start > 0 && isBlankLine(lines[start] ?? "")) start -= 1;
  while (start > 0 && !startsBlock(lines[start] ?? "") && !isBlankLine(lines[start - 1] ?? "")) {
    start -= 1;
  }
  return lines.slice(start).join("\n");
}

function missingStrong(text: string): string {
  const outsideCode = text.replace(/`[^`]*`/g, "`");
  // With blanks on both sides it is a sign of its own, as in "2 ** 3".
  const open = count(outsideCode, /(?<=\S)\*\*|\*\*(?=\S)/g) % 2 === 1;
  if (!open || outsideCode.endsWith("**")) return "";
  // The first half of the closing sign may be here already.
  const half = outsideCode.endsWith("*") && count(outsideCode, /\*/g) % 2 === 1;
  return half ? "*" : "**";
}

const count = (text: string, pattern: RegExp) => text.match(pattern)?.length ?? 0;
