const UNITS = ["B", "KB", "MB", "GB", "TB"];

/** A size as in "1.5 KB"; empty when there is none to tell. */
export function formatBytes(bytes: number | undefined | null): string {
  if (typeof bytes !== "number" || !Number.isFinite(bytes) || bytes < 0) return "";
  let value = bytes;
  let unit = 0;
  while (value >= 1024 && unit < UNITS.length - 1) {
    value /= 1024;
    unit += 1;
  }
  const digits = unit === 0 ? Math.round(value) : Math.round(value * 10) / 10;
  return `${digits} ${UNITS[unit]}`;
}
