import { within } from "@/core/api/abortable";
import type { ApiCallOptions } from "@/core/api/apiClient";
import type { Scheduler } from "@/core/ports";

/** How long somebody waits for what they have pressed, unless it takes longer by its nature. */
const PRESS_TIMEOUT_MS = 15_000;

/** The service didn't reply in time. It may have done what it was asked all the same. */
export class ReplyTimeout extends Error {}

/**
 * For what somebody has pressed in a chat and waits for: it fails when the reply takes too long. By then
 * they may decide otherwise, so the call ends there, by the options that it is given.
 */
export function inTime<Reply>(
  scheduler: Scheduler,
  call: (options: ApiCallOptions) => Promise<Reply>,
  limitMs = PRESS_TIMEOUT_MS,
): Promise<Reply> {
  return within(
    scheduler,
    limitMs,
    // Who must wait is told so, or the time would run out first.
    (signal) => call({ signal, retryRateLimited: false }),
    () => new ReplyTimeout(),
  );
}
