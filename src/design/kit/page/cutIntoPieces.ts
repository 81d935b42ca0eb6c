const MOST_LINES = 100;
/** A line may be as long as its file. */
const MOST_LETTERS = 4000;

/** Cuts a text at the ends of lines. Only a line that is too long by itself is cut within. */
export function cutIntoPieces(text: string): string[] {
  const pieces: string[] = [];
  let start = 0;
  while (start <= text.length) {
    const end = endOfLines(text, start);
    const piece = end > start + MOST_LETTERS ? partOfLine(text, start) : text.slice(start, end);
    pieces.push(piece);
    start += piece.length;
    // The next piece begins a line anyway.
    if (start === end) start += 1;
  }
  return pieces;
}

/** Where the lines end that fit into one piece, of which there is always one. */
function endOfLines(text: string, start: number): number {
  let end = start - 1;
  for (let lines = 0; lines < MOST_LINES && end < text.length; lines += 1) {
    const newline = text.indexOf("\n", end + 1);
    const next = newline < 0 ? text.length : newline;
    if (lines > 0 && next > start + MOST_LETTERS) break;
    end = next;
  }
  return end;
}

/** Both halves of an emoji stay together. */
const partOfLine = (text: string, start: number) =>
  text.slice(start, start + MOST_LETTERS).replace(/[\uD800-\uDBFF]$/, "");
