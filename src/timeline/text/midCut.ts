/** How many columns a name may take; Chinese letters take two. */
export const NAME_COLS = 28;

const HEAD_SHARE = 0.55;

/** A text that is too wide, with "…" in place of its middle. */
export function midCut(text: string, columns: number = NAME_COLS): string {
  const letters = [...text];
  const width = letters.reduce((sum, letter) => sum + columnsOf(letter), 0);
  if (width <= columns) return text;
  const head = Math.ceil((columns - 1) * HEAD_SHARE);
  const tail = columns - 1 - head;
  return `${fitting(letters, head).join("")}…${fitting(letters.reverse(), tail).reverse().join("")}`;
}

function fitting(letters: readonly string[], columns: number): string[] {
  let left = columns;
  const end = letters.findIndex((letter) => {
    left -= columnsOf(letter);
    return left < 0;
  });
  return letters.slice(0, end < 0 ? letters.length : end);
}

function columnsOf(letter: string): number {
  return (letter.codePointAt(0) ?? 0) >= 0x1100 ? 2 : 1;
}
