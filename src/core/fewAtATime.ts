/** The service refuses whoever makes too many calls in a second. */
const MOST = 4;

/** Does the work for each item, only a few at once, and gives the results in the items' order. */
export async function fewAtATime<T, R>(
  items: readonly T[],
  work: (item: T) => Promise<R>,
): Promise<R[]> {
  const results: R[] = [];
  let next = 0;
  const doNext = async (): Promise<void> => {
    const at = next;
    const item = items[at];
    if (item === undefined) return;
    next += 1;
    results[at] = await work(item).catch((error) => {
      // Nobody waits for the others any more.
      next = items.length;
      throw error;
    });
    return doNext();
  };
  await Promise.all(Array.from({ length: MOST }, doNext));
  return results;
}
