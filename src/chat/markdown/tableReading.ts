import { type InlineToken, inlineText, type TableCell } from "./nodes";
import type { TableReading } from "./tableReadingPort";

/** Phones know no tables. A row is read as one, each cell after the name of its column. */
export const tableReading: TableReading = {
  row: (cells, header) => {
    // Nobody could press a link within it.
    if (cells.some(({ tokens }) => tokens.some(holdsLink))) return {};
    const said = cells.map((cell, column) => {
      const name = cells === header ? "" : wordsOf(header[column]);
      const words = wordsOf(cell);
      return name && words ? `${name}: ${words}` : words;
    });
    return { accessible: true, "aria-label": said.filter(Boolean).join(", ") };
  },
};

const wordsOf = (cell: TableCell | undefined) => (cell ? inlineText(cell.tokens).trim() : "");

const holdsLink = (token: InlineToken): boolean =>
  token.type === "link" || ("tokens" in token && token.tokens.some(holdsLink));
