import type { StoreApi } from "zustand/vanilla";
import { isCode } from "@/core/api/errors";
import { setApprovalAnswering } from "@/core/stores/approvalsStore";
import { shellFeed } from "@/data/feed/shellFeed";
import type { Services } from "@/services/services";
import { ANSWER_APPROVAL_TIMEOUT_MS } from "@/timeline/notices/answerApprovalTimeout";
import { inTime } from "../session/inTime";
import {
  type ApprovalAnswer,
  type ApprovalAnswerState,
  answerRequest,
  takesAnswer,
} from "./approvalAnswer";

export type AnswerTarget = {
  sessionId: string;
  approvalId: string;
  /** Told how far the answer has come. */
  progress: StoreApi<ApprovalAnswerState>;
};

/** Sends an answer unless one is on its way or the request is settled. Never fails. */
export async function sendAnswer(
  services: Services,
  { sessionId, approvalId, progress }: AnswerTarget,
  answer: ApprovalAnswer,
): Promise<void> {
  const { api, realtime, runtime, stores } = services;
  if (!takesAnswer(progress.getState())) return;
  const tell = (state: ApprovalAnswerState) => progress.setState(state, true);
  const { decision, scope } = answer;
  tell({ status: "sending", decision, scope });
  setApprovalAnswering(stores.approvals, approvalId, true);
  try {
    const request = answerRequest(approvalId, answer);
    const answered = inTime(
      runtime.scheduler,
      (options) => api.call("session.AnswerApproval", request, options),
      ANSWER_APPROVAL_TIMEOUT_MS,
    );
    await services.scope.get(shellFeed).about(sessionId, answered);
    // The approval leaves its store with the event that resolves it.
    tell({ status: "done", decision, scope });
  } catch (error) {
    setApprovalAnswering(stores.approvals, approvalId, false);
    if (!isCode(error, "CONFLICT")) return tell({ status: "failed", error });
    tell({ status: "conflict" });
    await realtime.resync(sessionId);
    // Where the log tells of no other answer, or can't be had, the agent may still wait for this one.
    if (stores.approvals.getState().byId[approvalId]) tell({ status: "failed", error });
  }
}
