type Fields = Readonly<Record<string, unknown>>;

/** Whether two values would read the same as JSON. Shared parts cost nothing to compare. */
export function sameData(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (typeof a !== "object" || typeof b !== "object" || a === null || b === null) return false;
  if (Array.isArray(a)) return Array.isArray(b) && sameLists(a, b);
  return !Array.isArray(b) && sameFields(a as Fields, b as Fields);
}

// Plain loops: this runs over every row of a turn that grows.

function sameLists(a: readonly unknown[], b: readonly unknown[]): boolean {
  if (a.length !== b.length) return false;
  for (let at = 0; at < a.length; at++) if (!sameData(a[at], b[at])) return false;
  return true;
}

function sameFields(a: Fields, b: Fields): boolean {
  const fields = Object.keys(a);
  if (fields.length !== Object.keys(b).length) return false;
  for (const field of fields) {
    const value = b[field];
    if (!sameData(a[field], value) || (value === undefined && !Object.hasOwn(b, field))) {
      return false;
    }
  }
  return true;
}
