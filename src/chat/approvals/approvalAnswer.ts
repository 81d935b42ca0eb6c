import type { ParamsOf } from "@/core/contract/calls";
import type { QuestionAnswer } from "@/core/contract/session";
import { pastedSecret } from "./pastedSecret";

export type Decision = "allow" | "deny" | "answer";

/** What the user says to a request of the agent. */
export type ApprovalAnswer = {
  decision: Decision;
  /** The answer to a lone question, as one text. */
  answer?: string;
  answers?: readonly QuestionAnswer[];
  scope?: "session";
  secretValue?: string;
};

/** How far an answer has come. It never holds what was answered, which may be a secret. */
export type ApprovalAnswerState =
  | { status: "idle" }
  | { status: "sending" | "done"; decision: Decision; scope?: "session" }
  | { status: "failed"; error: unknown }
  /** The request was settled elsewhere, or at least that is the most likely reason for a refusal. */
  | { status: "conflict" };

/** The props with which a pending request's card answers it. */
export type Answering = { state: ApprovalAnswerState; answer(answer: ApprovalAnswer): void };

export const takesAnswer = ({ status }: ApprovalAnswerState): boolean =>
  status === "idle" || status === "failed";

export function answerRequest(
  approvalId: string,
  given: ApprovalAnswer,
): ParamsOf<"session.AnswerApproval"> {
  const { decision, answer, answers, scope, secretValue } = given;
  const request: ParamsOf<"session.AnswerApproval"> = { approval_id: approvalId, decision };
  if (answer !== undefined) request.answer = answer;
  if (answers) request.answers = answers;
  if (scope) request.scope = scope;
  if (secretValue) request.secret_value = pastedSecret(secretValue);
  return request;
}
