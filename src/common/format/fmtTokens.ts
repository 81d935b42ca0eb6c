const UNITS = [
  [1e9, "B"],
  [1e6, "M"],
  [1e3, "K"],
] as const;

/** A count of tokens as in "1.2K"; the unit is chosen before rounding. */
export function fmtTokens(tokens: number): string {
  const count = Math.max(0, Math.round(tokens));
  const unit = UNITS.find(([size]) => count >= size);
  if (!unit) return String(count);
  const value = count / unit[0];
  return `${value >= 100 ? Math.round(value) : Math.round(value * 10) / 10}${unit[1]}`;
}
