import type { ColumnAlign } from "./nodes";

/** The cells of a table's line. */
export function splitCells(line: string): string[] {
  let inner = line.trim();
  if (inner.startsWith("|")) inner = inner.slice(1);
  if (inner.endsWith("|") && !inner.endsWith("\\|")) inner = inner.slice(0, -1);
  const cells: string[] = [];
  let begun = "";
  for (const piece of inner.split("|")) {
    if (piece.endsWith("\\")) {
      begun += `${piece.slice(0, -1)}|`;
    } else {
      cells.push((begun + piece).trim());
      begun = "";
    }
  }
  // Only a backslash at the very end leaves something: there was no sign behind it.
  if (begun) cells.push(`${begun.slice(0, -1)}\\`.trim());
  return cells;
}

/** More columns can't be read on a phone, and short rows under a wide header would fill the memory. */
const MAX_COLUMNS = 100;

const SEPARATOR = /^ {0,3}\|?[ \t]*:?-+:?[ \t]*(?:\|[ \t]*:?-+:?[ \t]*)*(?:\|[ \t]*)?$/;

/** The alignment of each column, if these two lines begin a table. */
export function readTableStart(line: string, next: string | undefined): ColumnAlign[] | undefined {
  if (next === undefined || !line.includes("|") || !SEPARATOR.test(next)) return undefined;
  if (!next.includes("|") && !line.trim().startsWith("|")) return undefined;
  const marks = splitCells(next);
  if (marks.length > MAX_COLUMNS || marks.length !== splitCells(line).length) return undefined;
  return marks.map(alignOf);
}

function alignOf(mark: string): ColumnAlign {
  if (mark.endsWith(":")) return mark.startsWith(":") ? "center" : "right";
  return mark.startsWith(":") ? "left" : null;
}
