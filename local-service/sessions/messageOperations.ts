/*
 * Reads a session's log and queue, and passes on to the agent what the user sends, edits, steers,
 * stops or answers. Sending and editing share session.accepted, which keeps replies by
 * clientMsgId: a repeat gets the first reply and has no further effect. A new message goes to
 * holdMessage while it must wait for the plan, otherwise to the agent.
 */
import type { QuestionAnswer } from "@/core/contract/session";
import { checkedReferences } from "../attachments/attachmentRules";
import { defineOperations } from "../operation";
import {
  flag,
  invalid,
  list,
  oneOf,
  optionalText,
  requiredText,
  sentAs,
  wholeNumber,
} from "../params";
import { ServiceError } from "../serviceError";
import { holdMessage, mustWait } from "./holdMessage";

/** The conversation in a session: its log, its queue, and what the user says to the agent. */
export const messageOperations = defineOperations({
  "messaging.FetchMessages": ({ sessions }, account, params) => {
    const { log } = sessions.get(account.user_id, requiredText(params, "session_id"));
    const { longestPage } = sessions;
    // With longestPage at 500, a request for 2,000 events gets at most 500, and one without a
    // limit gets the same.
    const limit = Math.min(wholeNumber(params, "limit", longestPage, 1), longestPage);
    // since_seq is the last number the client already has: 10 starts the page at event 11, and 0
    // at the first.
    return log.page(wholeNumber(params, "since_seq", 0), limit, flag(params, "include_superseded"));
  },

  "session.SendMessage": (service, account, params) => {
    const { sessions, agent, attachments: stored } = service;
    const session = sessions.get(account.user_id, requiredText(params, "session_id"));
    const clientMsgId = requiredText(params, "clientMsgId");
    const before = session.accepted.get(clientMsgId);
    // This comes before the state and epoch checks, so a resend still gets its reply after the
    // session was archived or switched.
    if (before) return before;
    if (session.state === "archived") throw new ServiceError("CONFLICT");
    const epoch = session.record.control_epoch ?? 0;
    // A client that names no epoch passes. After a switch from 1 to 2, one that still sends 1 is
    // refused.
    if (wholeNumber(params, "control_epoch", epoch) < epoch) throw new ServiceError("STALE_EPOCH");

    const text = optionalText(params, "text") ?? "";
    const attachments = checkedReferences(stored, account.user_id, list(params, "attachments"));
    if (text === "" && attachments.length === 0) throw invalid(params, "text");
    // Anything but "steer", a missing value too, means the queue.
    const delivery = params.delivery === "steer" ? "steer" : "queue";
    const message = { clientMsgId, text, attachments };
    const reply = mustWait(service, session)
      ? holdMessage(service, session, message)
      : agent.send(session, message, delivery);
    // Stored only once the message was taken, so one that was refused can be sent again under the
    // same id.
    session.accepted.set(clientMsgId, reply);
    return reply;
  },

  "session.EditMessage": ({ sessions, agent }, account, params) => {
    const session = sessions.get(account.user_id, requiredText(params, "session_id"));
    const before = session.accepted.get(requiredText(params, "clientMsgId"));
    if (before) return before;
    const seq = wholeNumber(params, "seq", 0, 1);
    // Only a user message that no earlier edit has replaced can be edited.
    if (!session.log.isQuestion(seq)) throw invalid(params, "seq");
    const message = {
      clientMsgId: requiredText(params, "clientMsgId"),
      text: requiredText(params, "text"),
    };
    const reply = agent.edit(session, seq, message);
    session.accepted.set(message.clientMsgId, reply);
    return reply;
  },

  "session.ListQueuedMessages": ({ sessions }, account, params) => ({
    items: [...sessions.get(account.user_id, requiredText(params, "session_id")).queue],
  }),

  "session.SteerQueuedMessage": ({ sessions, agent }, account, params) => {
    const session = sessions.get(account.user_id, requiredText(params, "session_id"));
    agent.steerQueued(session, requiredText(params, "clientMsgId"));
    // The queue is copied after the steering, so the reply shows what is left and doesn't change
    // with the queue later.
    return { items: [...session.queue] };
  },

  "session.WithdrawQueuedMessage": ({ sessions, agent }, account, params) => {
    const session = sessions.get(account.user_id, requiredText(params, "session_id"));
    agent.withdraw(session, requiredText(params, "clientMsgId"));
  },

  "session.StopTurn": ({ sessions, agent }, account, params) => {
    agent.stop(sessions.get(account.user_id, requiredText(params, "session_id")));
  },

  "session.StopSubagent": ({ sessions, agent }, account, params) => {
    const session = sessions.get(account.user_id, requiredText(params, "session_id"));
    agent.stopSubagent(session, requiredText(params, "tool_call_id"));
  },

  /** A secret that comes with the answer is kept nowhere: the scripted agent has no use for it. */
  "session.AnswerApproval": ({ agent }, account, params) => {
    const decision = oneOf(params, "decision", ["allow", "deny", "answer"]);
    // An unknown scope falls back to the narrower "once", and malformed entries in answers are
    // dropped without failing the call.
    agent.answer(account.user_id, requiredText(params, "approval_id"), {
      decision,
      scope: params.scope === "session" ? "session" : "once",
      text: typeof params.answer === "string" ? params.answer : undefined,
      answers: list(params, "answers").filter(isQuestionAnswer),
    });
  },
});

function isQuestionAnswer(value: unknown): value is QuestionAnswer {
  const { question_id, answers } = sentAs<QuestionAnswer>(value);
  return typeof question_id === "string" && Array.isArray(answers);
}
