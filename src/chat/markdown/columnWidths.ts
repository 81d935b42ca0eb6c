import type { InlineToken, TableCell } from "./nodes";

export const TABLE_COL_MIN = 36;
export const TABLE_COL_MAX = 220;

export type TextMetrics = {
  fontSize: number;
  codeSize: number;
  /** The space that inline code has at its sides, both together. */
  codePad: number;
};

/** Letters are a little over half as wide as high, with some room for wide ones. */
const LETTER = 0.55;
const CODE_LETTER = 0.6;
const BOLD = 1.05;
const ROOM = 1.06;

/** Estimated, so that a table is laid out at once, without measuring its cells. */
export function columnWidths(
  header: readonly TableCell[],
  rows: readonly (readonly TableCell[])[],
  metrics: TextMetrics,
): number[] {
  return header.map((cell, column) => {
    let widest = cellWidth(cell, metrics, true);
    for (const row of rows) {
      const other = row[column];
      if (other) widest = Math.max(widest, cellWidth(other, metrics, false));
    }
    return Math.round(Math.min(TABLE_COL_MAX, Math.max(TABLE_COL_MIN, widest * ROOM)));
  });
}

function cellWidth({ tokens }: TableCell, metrics: TextMetrics, bold: boolean): number {
  let widest = 0;
  let line = 0;
  for (const token of tokens) {
    line = token.type === "br" ? 0 : line + inlineWidth([token], metrics, bold);
    widest = Math.max(widest, line);
  }
  return widest;
}

/** The width of tokens on one line. */
export function inlineWidth(
  tokens: readonly InlineToken[],
  metrics: TextMetrics,
  bold = false,
): number {
  let width = 0;
  for (const token of tokens) {
    if (token.type === "text") {
      width += textWidth(token.text, metrics.fontSize) * (bold ? BOLD : 1);
    } else if (token.type === "codespan") {
      width += [...token.text].length * metrics.codeSize * CODE_LETTER + metrics.codePad;
    } else if (token.type !== "br") {
      width += inlineWidth(token.tokens, metrics, bold || token.type === "strong");
    }
  }
  return width;
}

/** Chinese, Japanese, Korean, full-width forms and pictographs are as wide as high. */
const WIDE =
  /[\u1100-\u115f\u2e80-\ua4cf\uac00-\ud7a3\uf900-\ufaff\ufe30-\ufe4f\uff00-\uff60\uffe0-\uffe6\u{1f000}-\u{1fbff}]/gu;

function textWidth(text: string, size: number): number {
  const wide = text.match(WIDE)?.length ?? 0;
  return (wide + ([...text].length - wide) * LETTER) * size;
}
