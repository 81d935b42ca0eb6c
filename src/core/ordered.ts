/**
 * A sorted copy, for lists that are nearly in order already: phones' engine would sort those as slowly
 * as any other. Only what is out of its place is sorted, and put between the rest.
 */
export function ordered<T>(items: Iterable<T>, compare: (a: T, b: T) => number): T[] {
  const inOrder: T[] = [];
  const strays: T[] = [];
  for (const item of items) {
    const last = inOrder.at(-1);
    (last === undefined || compare(last, item) <= 0 ? inOrder : strays).push(item);
  }
  if (strays.length === 0) return inOrder;
  strays.sort(compare);
  const merged: T[] = [];
  let next = 0;
  for (const item of inOrder) {
    while (next < strays.length && compare(strays[next] as T, item) < 0) {
      merged.push(strays[next] as T);
      next += 1;
    }
    merged.push(item);
  }
  return merged.concat(strays.slice(next));
}
