import type { Random } from "../random";
import type { Payload } from "../sessions/sessionLog";
import type { ApprovalAnswer, Ask } from "./turnScript";

/** Something that a script asks for, as it goes into the log. */
export type Request = Ask & {
  id: string;
  /** A question is asked by a tool call, whose output brings the answer into the log. */
  call?: { started: Payload; finished(answer: ApprovalAnswer): Payload };
};

/** By the id of the request. */
export type Answers = ReadonlyMap<string, ApprovalAnswer>;

/** Leave to run something, as against an action in the user's name, a secret or a question. */
export const isCommand = ({ approval }: Ask) => approval.kind === "permission" && !approval.action;

/** `under` names the subagent that asks, if one does. */
export function makeRequest(ask: Ask, random: Random, under: Payload): Request {
  const id = random.id("apr");
  const approval = { approval_id: id, ...ask.approval, ...under };
  if (approval.kind !== "question") return { ...ask, id, approval };

  const call = { tool_call_id: random.id("call"), tool: "AskUserQuestion", ...under };
  const { questions = [{ question: ask.approval.question }] } = ask.approval;
  return {
    ...ask,
    id,
    approval: { ...approval, tool_call_id: call.tool_call_id },
    call: {
      started: { ...call, input: { questions }, phase: "started" },
      finished: (answer) => ({
        ...call,
        phase: "finished",
        output: JSON.stringify({ answers: answersOf(approval, answer) }),
      }),
    },
  };
}

/** Answers by the text of their question. A secret one stays out of the log. */
function answersOf(approval: Payload, answer: ApprovalAnswer): Payload {
  const questions = Array.isArray(approval.questions) ? approval.questions : [];
  if (questions.length === 0) return { [String(approval.question)]: answer.text ?? "" };
  const given = new Map(answer.answers?.map(({ question_id, answers }) => [question_id, answers]));
  const open = questions.filter(({ secret }) => !secret);
  return Object.fromEntries(
    open.map(({ question_id, question }) => [question, given.get(question_id) ?? []]),
  );
}
