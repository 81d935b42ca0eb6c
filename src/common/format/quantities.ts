const TOKEN_UNITS = [
  [1e9, "B"],
  [1e6, "M"],
  [1e3, "K"],
] as const;

/** A count of tokens as in "1.2K"; the unit is chosen before rounding. What is no number reads "0". */
export function fmtTokens(tokens: number | undefined): string {
  const count = Number.isFinite(tokens) ? Math.max(0, Math.round(Number(tokens))) : 0;
  const unit = TOKEN_UNITS.find(([size]) => count >= size);
  if (!unit) return String(count);
  const value = count / unit[0];
  return `${value >= 100 ? Math.round(value) : Math.round(value * 10) / 10}${unit[1]}`;
}

/** An amount as in "$5" or "$2.50"; what is no number reads "$0". */
export function usd(dollars: number | undefined): string {
  if (typeof dollars !== "number" || !Number.isFinite(dollars)) return "$0";
  return `$${Number.isInteger(dollars) ? dollars : dollars.toFixed(2)}`;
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
