import type { ApprovalQuestion, ApprovalRequest } from "@/timeline/fold/eventPayloads";
import type { ApprovalAnswer } from "./approvalAnswer";
import { pastedSecret } from "./pastedSecret";

export type Question = ApprovalQuestion & { question_id: string };

/** The user's reply to one question so far. `picked` holds the labels in the order of picking. */
export type Reply = { readonly picked: readonly string[]; readonly text: string };

export const NO_REPLY: Reply = { picked: [], text: "" };

/** The questions of a request, in whichever of its two forms it came. */
export function questionsOf({ questions, question, options }: ApprovalRequest): Question[] {
  if (questions?.length) {
    return questions.map((asked, at) => ({ ...asked, question_id: asked.question_id ?? `q${at}` }));
  }
  const labels = options?.map((label) => ({ label }));
  return [{ question_id: "q", question, options: labels, allow_other: true }];
}

export function labelsOf({ options }: Question): string[] {
  return [...new Set(options?.flatMap(({ label }) => (label ? [label] : [])))];
}

export const takesText = (question: Question): boolean =>
  question.allow_other === true || labelsOf(question).length === 0;

/** The reply after a press on an option. */
export function withPick(question: Question, reply: Reply, label: string): Reply {
  if (!question.multi_select) return { ...reply, picked: [label] };
  const others = reply.picked.filter((picked) => picked !== label);
  return { ...reply, picked: others.length < reply.picked.length ? others : [...others, label] };
}

/** The answer to send; undefined while any question has no reply. */
export function answerOf(
  questions: readonly Question[],
  replies: readonly Reply[],
): ApprovalAnswer | undefined {
  const answers = questions.map(({ question_id, secret }, at) => {
    const { picked, text } = replies[at] ?? NO_REPLY;
    const typed = text.trim();
    const written = secret ? pastedSecret(typed) : typed;
    return { question_id, answers: [...picked, written].filter(Boolean) };
  });
  if (answers.some((given) => given.answers.length === 0)) return undefined;
  const lone = questions.length === 1 && !questions[0]?.multi_select ? answers[0] : undefined;
  return { decision: "answer", ...(lone ? { answer: lone.answers.join(", ") } : {}), answers };
}
