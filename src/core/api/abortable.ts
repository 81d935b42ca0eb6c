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

/**
 * Fails as `late` says if the call takes longer, and then ends it, or the client would send it again. It
 * also ends when `given` gives up.
 */
export async function within<T>(
  scheduler: Pick<Scheduler, "setTimeout" | "clearTimeout">,
  limitMs: number,
  call: (signal: AbortSignal) => Promise<T>,
  late: () => Error = () => new HttpAbortError(),
  given?: AbortSignalLike,
): Promise<T> {
  const ending = new AbortController();
  const end = () => ending.abort();
  let isLate = false;
  const timer = scheduler.setTimeout(() => {
    isLate = true;
    end();
  }, limitMs);
  given?.addEventListener("abort", end);
  if (given?.aborted) end();
  try {
    return await abortable(call(ending.signal), ending.signal);
  } catch (error) {
    throw isLate ? late() : error;
  } finally {
    scheduler.clearTimeout(timer);
    given?.removeEventListener("abort", end);
  }
}
