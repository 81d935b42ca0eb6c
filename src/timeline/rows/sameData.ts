/** Whether two values would read the same as JSON. Shared parts cost nothing to compare. */
export function sameData(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (typeof a !== "object" || typeof b !== "object" || a === null || b === null) return false;
  if (Array.isArray(a) || Array.isArray(b)) {
    return (
      Array.isArray(a) &&
      Array.isArray(b) &&
      a.length === b.length &&
      a.every((element, index) => sameData(element, b[index]))
    );
  }
  const fields = Object.keys(a);
  if (fields.length !== Object.keys(b).length) return false;
  const [left, right] = [a, b] as [Record<string, unknown>, Record<string, unknown>];
  return fields.every(
    (field) => Object.hasOwn(right, field) && sameData(left[field], right[field]),
  );
}
