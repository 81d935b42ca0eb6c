import { closesFence, opensFence, readFenceLine } from "./codeFence";
import { type HtmlNesting, isInHtml, NO_HTML, readHtml } from "./htmlNesting";

/** A chunk may end from this many UTF-16 units on. */
export const ANSWER_CHUNK_CHARS = 1500;

/** Inside an HTML block a chunk goes on until it is this many times as long. */
export const HTML_FORCE_FACTOR = 8;

export type AnswerChunk = {
  readonly index: number;
  readonly markdown: string;
};

export type ChunkedAnswer = {
  readonly chunks: readonly AnswerChunk[];
  /** How many chunks are final however the text goes on: all but the last. */
  readonly committed: number;
  readonly committedLength: number;
};

/** How far an answer has been read, and what was open there. Only whole lines are behind `at`. */
type Reading = {
  readonly at: number;
  readonly chunkStart: number;
  readonly openFence: string | undefined;
  readonly html: HtmlNesting;
  readonly chunkChars: number;
};

/** Where to read on when the text of a result has grown. */
const readings = new WeakMap<ChunkedAnswer, Reading>();

/**
 * Cuts an answer into chunks that can be drawn each by itself and that joined give the text exactly.
 * While an answer grows, hand in the previous result: its final chunks come back as the same objects
 * and only what is new is read, however long the last chunk is.
 */
export function splitAnswerChunks(
  text: string,
  previous?: ChunkedAnswer,
  chunkChars: number = ANSWER_CHUNK_CHARS,
): ChunkedAnswer {
  let kept = 0;
  let from = readingAt(0, chunkChars);
  if (previous) {
    const known = knownChunks(text, previous);
    const reached = readings.get(previous);
    if (known >= previous.committed) {
      kept = previous.committed;
      from = readingAt(previous.committedLength, chunkChars);
    }
    if (known === previous.chunks.length && reached?.chunkChars === chunkChars) from = reached;
  }
  const chunks = previous?.chunks.slice(0, kept) ?? [];
  const { pieces, reading } = cut(text, from);
  for (const markdown of pieces) {
    const before = previous?.chunks[chunks.length];
    chunks.push(before?.markdown === markdown ? before : { index: chunks.length, markdown });
  }
  const last = chunks.at(-1);
  const answer = {
    chunks,
    committed: Math.max(0, chunks.length - 1),
    committedLength: last ? text.length - last.markdown.length : 0,
  };
  readings.set(answer, reading);
  return answer;
}

/** FNV-1a with 32 bits over the text's UTF-16 units, as 8 hexadecimal digits. */
export function hashText(text: string): string {
  let value = 0x811c9dc5;
  for (let i = 0; i < text.length; i++) {
    value = Math.imul(value ^ text.charCodeAt(i), 0x01000193);
  }
  return (value >>> 0).toString(16).padStart(8, "0");
}

/** How many of the chunks, from the first on, stand in the text where they stood before. */
function knownChunks(text: string, { chunks }: ChunkedAnswer): number {
  let at = 0;
  const changed = chunks.findIndex(({ markdown }) => {
    const start = at;
    at += markdown.length;
    // Much faster than startsWith, which compares letter by letter.
    return text.slice(start, at) !== markdown;
  });
  return changed < 0 ? chunks.length : changed;
}

function readingAt(start: number, chunkChars: number): Reading {
  return { at: start, chunkStart: start, openFence: undefined, html: NO_HTML, chunkChars };
}

function cut(text: string, from: Reading): { pieces: string[]; reading: Reading } {
  const { chunkChars } = from;
  const pieces: string[] = [];
  let { at, chunkStart, openFence, html } = from;

  while (text.length - chunkStart > chunkChars) {
    if (openFence) {
      // Nothing matters inside long code but a line that may close it.
      const mark = text.indexOf(openFence, at);
      at = text.lastIndexOf("\n", mark < 0 ? text.length : mark) + 1;
    }
    const end = text.indexOf("\n", at) + 1;
    // Whether to cut after a line depends on how the next one begins.
    if (end === 0 || end === text.length) break;
    const line = text.slice(at, end - 1);
    at = end;

    const fence = readFenceLine(line);
    if (fence) {
      if (!openFence) openFence = opensFence(fence) ? fence.run : undefined;
      else if (closesFence(fence, openFence)) openFence = undefined;
    } else if (!openFence) {
      html = readHtml(html, line);
    }

    const size = at - chunkStart;
    // An indented line may belong to a list item above the blank line.
    const mayCut =
      size >= chunkChars &&
      !openFence &&
      line.trim() === "" &&
      !" \t".includes(text.charAt(at)) &&
      (!isInHtml(html) || size >= chunkChars * HTML_FORCE_FACTOR);
    if (mayCut) {
      pieces.push(text.slice(chunkStart, at));
      chunkStart = at;
      html = NO_HTML;
    }
  }
  if (chunkStart < text.length) pieces.push(text.slice(chunkStart));
  return { pieces, reading: { at, chunkStart, openFence, html, chunkChars } };
}
