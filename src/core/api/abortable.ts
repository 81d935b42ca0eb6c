import type { AbortSignalLike, Scheduler } from "../ports";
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
