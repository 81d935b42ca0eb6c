import type { StoreApi } from "zustand/vanilla";
import { AbortFlag } from "@/core/api/abortFlag";
import { isCode } from "@/core/api/errors";
import type { Scheduler } from "@/core/ports";
import { setApprovalAnswering } from "@/core/stores/approvalsStore";
import type { Services } from "@/services/services";
import { ANSWER_APPROVAL_TIMEOUT_MS } from "@/timeline/notices/answerApprovalTimeout";
import {
  type ApprovalAnswer,
  type ApprovalAnswerState,
  answerRequest,
  takesAnswer,
} from "./approvalAnswer";

/** The service didn't reply in time. It may have received the answer all the same. */
export class AnswerTimeout extends Error {}

export type AnswerTarget = {
  sessionId: string;
  approvalId: string;
  /** Told how far the answer has come. */
  progress: StoreApi<ApprovalAnswerState>;
};

/** Sends an answer unless one is on its way or the request is settled. Never fails. */
export async function sendAnswer(
  { api, realtime, runtime, stores }: Pick<Services, "api" | "realtime" | "runtime" | "stores">,
  { sessionId, approvalId, progress }: AnswerTarget,
  answer: ApprovalAnswer,
): Promise<void> {
  if (!takesAnswer(progress.getState())) return;
  const tell = (state: ApprovalAnswerState) => progress.setState(state, true);
  const { decision, scope } = answer;
  tell({ status: "sending", decision, scope });
  setApprovalAnswering(stores.approvals, approvalId, true);
  try {
    const request = answerRequest(approvalId, answer);
    await inTime(
      // Who must wait is told so, or the time would run out first.
      (signal) => api.call("session.AnswerApproval", request, { signal, retryRateLimited: false }),
      runtime.scheduler,
    );
    // The approval leaves its store with the event that resolves it.
    tell({ status: "done", decision, scope });
  } catch (error) {
    setApprovalAnswering(stores.approvals, approvalId, false);
    if (!isCode(error, "CONFLICT")) return tell({ status: "failed", error });
    tell({ status: "conflict" });
    void realtime.resync(sessionId);
  }
}

/**
 * Rejects when the call takes too long, and ends it: the client would else send it again, when the user
 * may have decided otherwise.
 */
function inTime(
  call: (signal: AbortFlag) => Promise<unknown>,
  scheduler: Scheduler,
): Promise<unknown> {
  const signal = new AbortFlag();
  let timer: unknown;
  const limit = new Promise((_resolve, reject) => {
    timer = scheduler.setTimeout(() => {
      reject(new AnswerTimeout());
      signal.abort();
    }, ANSWER_APPROVAL_TIMEOUT_MS);
  });
  return Promise.race([call(signal), limit]).finally(() => scheduler.clearTimeout(timer));
}
