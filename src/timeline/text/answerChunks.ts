import { closesFence, opensFence, readFenceLine } from "./codeFence";
import { HtmlNesting } from "./htmlNesting";

/** A chunk may end from this many UTF-16 units on. */
export const ANSWER_CHUNK_CHARS = 1500;

/** Inside an HTML block a chunk goes on until it is this many times as long. */
export const HTML_FORCE_FACTOR = 8;

export type AnswerChunk = {
  readonly index: number;
  readonly markdown: string;
  readonly hash: string;
};

export type ChunkedAnswer = {
  readonly chunks: readonly AnswerChunk[];
  /** How many chunks are final however the text goes on: all but the last. */
  readonly committed: number;
  readonly committedLength: number;
};

/**
 * Cuts an answer into chunks that can be drawn each by itself and that joined give the text exactly.
 * While an answer grows, hand in the previous result: its final chunks come back as the same objects
 * and only what follows them is read again.
 */
export function splitAnswerChunks(
  text: string,
  previous?: ChunkedAnswer,
  chunkChars: number = ANSWER_CHUNK_CHARS,
): ChunkedAnswer {
  const kept = previous && continues(text, previous) ? previous.committed : 0;
  const chunks = previous?.chunks.slice(0, kept) ?? [];
  const start = kept > 0 ? (previous?.committedLength ?? 0) : 0;
  for (const markdown of cut(text, start, chunkChars)) {
    chunks.push(makeChunk(chunks.length, markdown, previous?.chunks[chunks.length]));
  }
  const last = chunks.at(-1);
  return {
    chunks,
    committed: Math.max(0, chunks.length - 1),
    committedLength: last ? text.length - last.markdown.length : 0,
  };
}

/** FNV-1a with 32 bits over the text's UTF-16 units, as 8 hexadecimal digits. */
export function hashText(text: string): string {
  return extendHash("811c9dc5", text);
}

/** The hash of a text and more behind it, from the hash of the text alone. */
function extendHash(hash: string, more: string): string {
  let value = Number.parseInt(hash, 16);
  for (let i = 0; i < more.length; i++) {
    value = Math.imul(value ^ more.charCodeAt(i), 0x01000193);
  }
  return (value >>> 0).toString(16).padStart(8, "0");
}

/** `before` is the chunk that stood in this place; while an answer streams, the last one only grows. */
function makeChunk(index: number, markdown: string, before: AnswerChunk | undefined): AnswerChunk {
  const known = before?.markdown.length ?? 0;
  if (!before || markdown.slice(0, known) !== before.markdown) {
    return { index, markdown, hash: hashText(markdown) };
  }
  if (markdown.length === known) return before;
  return { index, markdown, hash: extendHash(before.hash, markdown.slice(known)) };
}

function continues(text: string, { chunks, committed }: ChunkedAnswer): boolean {
  let at = 0;
  for (const { markdown } of chunks.slice(0, committed)) {
    // Much faster than startsWith, which compares letter by letter.
    const end = at + markdown.length;
    if (text.slice(at, end) !== markdown) return false;
    at = end;
  }
  return true;
}

function cut(text: string, start: number, chunkChars: number): string[] {
  const pieces: string[] = [];
  const html = new HtmlNesting();
  let openFence: string | undefined;
  let pieceStart = start;

  for (let at = start; at < text.length && text.length - pieceStart > chunkChars; ) {
    if (openFence) {
      // Nothing matters inside long code but a line that may close it.
      const mark = text.indexOf(openFence, at);
      if (mark < 0) break;
      at = text.lastIndexOf("\n", mark) + 1;
    }
    const newline = text.indexOf("\n", at);
    if (newline < 0) break;
    const line = text.slice(at, newline);
    at = newline + 1;

    const fence = readFenceLine(line);
    if (fence) {
      if (!openFence) openFence = opensFence(fence) ? fence.run : undefined;
      else if (closesFence(fence, openFence)) openFence = undefined;
    } else if (!openFence) {
      html.read(line);
    }

    const size = at - pieceStart;
    // An indented line may belong to a list item above the blank line.
    const mayCut =
      size >= chunkChars &&
      !openFence &&
      at < text.length &&
      line.trim() === "" &&
      !" \t".includes(text.charAt(at)) &&
      (!html.isOpen || size >= chunkChars * HTML_FORCE_FACTOR);
    if (mayCut) {
      pieces.push(text.slice(pieceStart, at));
      pieceStart = at;
      html.reset();
    }
  }
  if (pieceStart < text.length) pieces.push(text.slice(pieceStart));
  return pieces;
}
