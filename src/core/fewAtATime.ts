import { isCode } from "./api/errors";

const MOST = 5;

/**
 * Makes a call for each item, only a few at once, and gives the replies in the items' order. The service
 * refuses whoever makes too many calls in a second: each refusal leaves one fewer at once, down to one
 * after the other.
 */
export async function fewAtATime<T, R>(
  items: readonly T[],
  call: (item: T) => Promise<R>,
): Promise<R[]> {
  const replies: R[] = [];
  const left = [...items.entries()];
  const callInTurn = async (isLast: boolean) => {
    for (let next = left.shift(); next; next = left.shift()) {
      const [at, item] = next;
      try {
        replies[at] = await call(item);
      } catch (error) {
        if (!isLast && isCode(error, "RATE_LIMITED")) {
          left.push(next);
          return;
        }
        // The caller gets this error and no replies, so the remaining calls aren't made.
        left.length = 0;
        throw error;
      }
    }
  };
  await Promise.all(Array.from({ length: MOST }, () => callInTurn(false)));
  await callInTurn(true);
  return replies;
}
