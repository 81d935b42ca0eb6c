import { AbortFlag } from "@/core/api/abortFlag";
import type { ApiCallOptions } from "@/core/api/apiClient";
import type { Scheduler } from "@/core/ports";
import { ANSWER_APPROVAL_TIMEOUT_MS } from "@/timeline/notices/answerApprovalTimeout";

/** The service didn't reply in time. It may have done what it was asked all the same. */
export class ReplyTimeout extends Error {}

/**
 * For what somebody has pressed in a chat and waits for. Fails when the reply takes too long, and ends the
 * call with the options that it is given: the client would else send it again, when the user may have
 * decided otherwise.
 */
export function inTime<Reply>(
  scheduler: Scheduler,
  call: (options: ApiCallOptions) => Promise<Reply>,
  limitMs = ANSWER_APPROVAL_TIMEOUT_MS,
): Promise<Reply> {
  const signal = new AbortFlag();
  let timer: unknown;
  const limit = new Promise<never>((_resolve, reject) => {
    timer = scheduler.setTimeout(() => {
      reject(new ReplyTimeout());
      signal.abort();
    }, limitMs);
  });
  // Who must wait is told so, or the time would run out first.
  const reply = call({ signal, retryRateLimited: false });
  return Promise.race([reply, limit]).finally(() => scheduler.clearTimeout(timer));
}
