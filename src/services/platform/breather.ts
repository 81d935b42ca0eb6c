/** Longer than this the screen would visibly stand still. */
const STRETCH_MS = 8;

/**
 * For long work that is done in pieces. Await the result between two of them: when the work has
 * gone on for a while, it lets touches and drawing through.
 */
export function createBreather(nextTurn: () => Promise<void>, now = () => performance.now()) {
  let since = now();
  return async (): Promise<void> => {
    if (now() - since < STRETCH_MS) return;
    await nextTurn();
    since = now();
  };
}
