const TOKEN_UNITS = [
  [1e9, "B"],
  [1e6, "M"],
  [1e3, "K"],
] as const;

/** A count of tokens as in "1.2K"; the unit is chosen before rounding. */
export function fmtTokens(tokens: number): string {
  const count = Math.max(0, Math.round(tokens));
  const unit = TOKEN_UNITS.find(([size]) => count >= size);
  if (!unit) return String(count);
  const value = count / unit[0];
  return `${value >= 100 ? Math.round(value) : Math.round(value * 10) / 10}${unit[1]}`;
}

const BYTE_UNITS = ["B", "KB", "MB", "GB", "TB"];

/** A size as in "1.5 KB"; empty when there is none to tell. */
export function formatBytes(bytes: number | undefined | null): string {
  if (typeof bytes !== "number" || !Number.isFinite(bytes) || bytes < 0) return "";
  let value = bytes;
  let unit = 0;
  while (value >= 1024 && unit < BYTE_UNITS.length - 1) {
    value /= 1024;
    unit += 1;
  }
  const digits = unit === 0 ? Math.round(value) : Math.round(value * 10) / 10;
  return `${digits} ${BYTE_UNITS[unit]}`;
}
