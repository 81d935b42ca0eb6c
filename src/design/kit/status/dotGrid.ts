/**
 * The chart's geometry in points. Beyond `ROOMY_BARS` the bars are single columns, `denseGap`
 * apart.
 */
export const DOT = {
  cell: 4,
  pitch: 6,
  rows: 10,
  gap: 6,
  denseGap: 2,
  maxBar: 54,
} as const;

const ROOMY_BARS = 14;

export const CHART_HEIGHT = DOT.rows * DOT.pitch;

/** How many cells each bar is high. Whatever is above 0 shows at least one. */
export function barCells(
  values: readonly number[],
  nowIdx = values.length - 1,
  rows: number = DOT.rows,
): number[] {
  // Bars still to come count for the scale, so that it stays when they fill.
  const top = Math.max(1e-9, ...values);
  return values.map((value, i) =>
    i > nowIdx || !(value > 0) ? 0 : Math.max(1, Math.round((value / top) * rows)),
  );
}

/** The left edge of each bar and its number of columns. */
export function barColumns(width: number, count: number) {
  const slots = Math.max(1, count);
  const dense = slots > ROOMY_BARS;
  const gap = dense ? DOT.denseGap : DOT.gap;
  const slot = width > 0 ? (width - gap * (slots - 1)) / slots : 0;
  const fitting = Math.floor(slot / DOT.pitch) * DOT.pitch - 2;
  const bar = dense ? DOT.cell : Math.max(DOT.cell, Math.min(DOT.maxBar, fitting));
  return {
    columns: Math.max(1, Math.floor((bar + 2) / DOT.pitch)),
    x: (i: number) => i * (slot + gap) + (slot - bar) / 2,
  };
}

/** A line through the middle of each row of cells; dashed into dots it is the grid. */
export function gridPath(width: number): string {
  const middle = DOT.pitch / 2;
  const rows = Array.from({ length: DOT.rows }, (_, row) => row * DOT.pitch + middle);
  return rows.map((y) => `M${middle} ${y}H${width}`).join("");
}

/** The outline of one bar: its cells, from the baseline upwards. */
export function barPath(x: number, columns: number, cells: number): string {
  const { cell, pitch } = DOT;
  let path = "";
  for (let row = 0; row < cells; row += 1) {
    const top = CHART_HEIGHT - (row + 1) * pitch + 2;
    for (let column = 0; column < columns; column += 1) {
      path += `M${x + column * pitch} ${top}h${cell}v${cell}h-${cell}z`;
    }
  }
  return path;
}

/** The bar at a position in the chart, at most the last one that may have data. */
export function barAt(x: number, width: number, count: number, nowIdx: number): number {
  const index = Math.floor((x / Math.max(1, width)) * Math.max(1, count));
  return Math.max(0, Math.min(nowIdx, index));
}
