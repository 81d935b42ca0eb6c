const MOST_LINES = 100;
/** A line may be as long as its file, and Chinese letters are as wide as high. */
const MOST_LETTERS = 3000;

type Most = { lines: number; letters: number };

/** Cuts a text at the ends of lines. Only a line that is too long by itself is cut within. */
export function cutIntoPieces(text: string, fontScale: number): string[] {
  // Larger letters make a text higher, and fewer of them fit into a line.
  const most = { lines: MOST_LINES / fontScale, letters: MOST_LETTERS / fontScale ** 2 };
  const pieces: string[] = [];
  let start = 0;
  while (start <= text.length) {
    const end = endOfLines(text, start, most);
    const isTooLong = end > start + most.letters;
    const piece = isTooLong ? partOfLine(text, start, most) : text.slice(start, end);
    pieces.push(piece);
    start += piece.length;
    // The next piece begins a line anyway.
    if (start === end) start += 1;
  }
  return pieces;
}

/** Where the lines end that fit into one piece, of which there is always one. */
function endOfLines(text: string, start: number, most: Most): number {
  let end = start - 1;
  for (let lines = 0; lines < most.lines && end < text.length; lines += 1) {
    const newline = text.indexOf("\n", end + 1);
    const next = newline < 0 ? text.length : newline;
    if (lines > 0 && next > start + most.letters) break;
    end = next;
  }
  return end;
}

/** Up to a blank, if there is one. Both halves of an emoji stay together. */
function partOfLine(text: string, start: number, { letters }: Most): string {
  const part = text.slice(start, start + letters);
  const blank = part.lastIndexOf(" ");
  return blank > 0 ? part.slice(0, blank + 1) : part.replace(/[\uD800-\uDBFF]$/, "");
}
