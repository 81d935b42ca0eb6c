import type { AbortSignalLike, Scheduler } from "../ports";
import { AbortFlag } from "./abortFlag";
import { HttpAbortError } from "./errors";

/** Waits for `work` until the signal gives up; the work itself goes on, for others may wait for it too. */
export function abortable<T>(work: Promise<T>, signal?: AbortSignalLike): Promise<T> {
  if (!signal) return work;
  return new Promise<T>((resolve, reject) => {
    const abort = () => reject(new HttpAbortError());
    if (signal.aborted) abort();
    signal.addEventListener("abort", abort);
    work.then(resolve, reject).finally(() => signal.removeEventListener("abort", abort));
  });
}

export async function pause(scheduler: Scheduler, ms: number, signal?: AbortSignalLike) {
  let timer: unknown;
  const elapsed = new Promise<void>((resolve) => {
    timer = scheduler.setTimeout(resolve, ms);
  });
  try {
    await abortable(elapsed, signal);
  } finally {
    scheduler.clearTimeout(timer);
  }
}

/** Fails as `late` says if the call takes longer, and then ends it, or the client would send it again. */
export async function within<T>(
  scheduler: Scheduler,
  limitMs: number,
  call: (signal: AbortSignalLike) => Promise<T>,
  late: () => Error,
): Promise<T> {
  const signal = new AbortFlag();
  let timer: unknown;
  const limit = new Promise<never>((_resolve, reject) => {
    timer = scheduler.setTimeout(() => {
      reject(late());
      signal.abort();
    }, limitMs);
  });
  try {
    return await Promise.race([call(signal), limit]);
  } finally {
    scheduler.clearTimeout(timer);
  }
}
