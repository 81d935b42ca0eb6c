/*
 * Handles the calls on a user's sessions: their records, their messages and queue, and the agent's
 * turns and approvals. Most calls first look the session up under the user's id, then leave the
 * work to `sessions` or `agent`. Sending and editing also share `accepted`, the replies given so
 * far by `clientMsgId`, which makes a repeated call harmless.
 */
import { isRecord } from "@/core/contract/outsideData";
import { checkReferences } from "../attachments/attachmentRules";
import { optionalText, requiredText, wholeNumber } from "../params";
import { ServiceError } from "../serviceError";
import { byActivity } from "../sessions/byActivity";
import { forkSession } from "../sessions/forkSession";
import { holdMessage } from "../sessions/holdMessage";
import { newSession } from "../sessions/newSession";
import type { Operations } from "./operation";

export const sessionOperations: Operations = {
  "session.CreateSession": (service, account, params) =>
    newSession(service, account, params).record,

  "session.GetSession": ({ sessions }, account, params) =>
    sessions.get(account.user_id, requiredText(params, "session_id")).record,

  "session.ListRecentSessions": ({ sessions }, account, params) => {
    const query = optionalText(params, "q")?.toLowerCase();
    const projectId = optionalText(params, "project_id");
    // The fallback is returned without the check for whole numbers, so infinity can stand for no
    // limit, while a sent 0 is refused.
    const perProject = wholeNumber(params, "per_project_limit", Number.POSITIVE_INFINITY, 1);
    // How many sessions of each project have been counted so far; those without a project are
    // counted together under `undefined`.
    const taken = new Map<string | undefined, number>();
    // The order matters: the limit per project has to come after the sorting, because it keeps the
    // first ones it meets. With a limit of 2, sessions of projects A, A, B, A get the counts 1, 2,
    // 1, 3, and the last one is dropped. The overall limit is applied after that.
    const found = sessions
      .ownedBy(account.user_id)
      .map((session) => session.record)
      .filter((record) => projectId === undefined || record.project_id === projectId)
      .filter((record) => !query || (record.title ?? "").toLowerCase().includes(query))
      .sort(byActivity)
      .filter((record) => {
        const count = (taken.get(record.project_id) ?? 0) + 1;
        taken.set(record.project_id, count);
        return count <= perProject;
      });
    return { sessions: found.slice(0, wholeNumber(params, "limit", found.length)) };
  },

  "session.Rename": ({ sessions }, account, params) => {
    const session = sessions.get(account.user_id, requiredText(params, "session_id"));
    const title = requiredText(params, "title").trim();
    // `requiredText` refuses an empty title but lets blanks through, so the trimmed text is
    // checked again.
    if (title === "") throw new ServiceError("INVALID_ARGUMENT", { field: "title" });
    sessions.change(session, { title });
    return session.record;
  },

  "session.Pin": ({ sessions }, account, params) =>
    sessions.change(sessions.get(account.user_id, requiredText(params, "session_id")), {
      pinned: true,
    }),

  "session.Unpin": ({ sessions }, account, params) =>
    sessions.change(sessions.get(account.user_id, requiredText(params, "session_id")), {
      pinned: false,
    }),

  "session.Archive": ({ sessions, agent }, account, params) => {
    const session = sessions.get(account.user_id, requiredText(params, "session_id"));
    agent.stop(session);
    sessions.change(session, { state: "archived" });
  },

  "session.Delete": ({ sessions, agent }, account, params) => {
    const session = sessions.get(account.user_id, requiredText(params, "session_id"));
    agent.stop(session);
    // Deleting is a change of state like archiving; this method doesn't remove the session.
    sessions.change(session, { state: "deleted" });
  },

  "session.SendMessage": (service, account, params) => {
    const { sessions, agent, attachments: stored } = service;
    const session = sessions.get(account.user_id, requiredText(params, "session_id"));
    const clientMsgId = requiredText(params, "clientMsgId");
    // A client that got no reply may send the same message again: it gets the first reply and no
    // second message arises. This comes before the checks below, so a repetition is still answered
    // after the session was archived or its epoch moved on.
    const before = session.accepted.get(clientMsgId);
    if (before) return before;
    if (session.state === "archived") throw new ServiceError("CONFLICT");
    const epoch = session.record.control_epoch ?? 0;
    // With the session at epoch 3, a caller that sends 2 is refused, and 3 or more passes. One
    // that sends none counts as up to date.
    if (wholeNumber(params, "control_epoch", epoch) < epoch) throw new ServiceError("STALE_EPOCH");

    const text = optionalText(params, "text") ?? "";
    const attachments = Array.isArray(params.attachments) ? params.attachments : [];
    // Either part is enough: attachments may come without text, and text without attachments.
    if (text === "" && attachments.length === 0) {
      throw new ServiceError("INVALID_ARGUMENT", { field: "text" });
    }
    checkReferences(stored, account.user_id, attachments);
    // Any other value, or none, means waiting in the queue.
    const delivery = params.delivery === "steer" ? "steer" : "queue";
    const message = { clientMsgId, text, attachments };
    // Behind a gate the message is held and doesn't reach the agent, so `delivery` has no effect
    // on it.
    const reply = session.record.gate
      ? holdMessage(service, session, message)
      : agent.send(session, message, delivery);
    // Remembered only after the message was taken. If one of the steps above throws, the same
    // `clientMsgId` can be used for another attempt.
    session.accepted.set(clientMsgId, reply);
    return reply;
  },

  "session.EditMessage": ({ sessions, agent }, account, params) => {
    const session = sessions.get(account.user_id, requiredText(params, "session_id"));
    // The map is the one that SendMessage fills, so an edit needs an id of its own. Under the id
    // of the original message it would get that message's reply back and change nothing.
    const before = session.accepted.get(requiredText(params, "clientMsgId"));
    if (before) return before;
    const seq = wholeNumber(params, "seq", 0, 1);
    if (!session.log.isQuestion(seq)) throw new ServiceError("INVALID_ARGUMENT", { field: "seq" });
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
    // A copy, taken after the steering, so that later changes of the queue don't reach into this
    // answer.
    return { items: [...session.queue] };
  },

  "session.WithdrawQueuedMessage": ({ sessions, agent }, account, params) => {
    const session = sessions.get(account.user_id, requiredText(params, "session_id"));
    agent.withdraw(session, requiredText(params, "clientMsgId"));
  },

  "session.Fork": (service, account, params) => {
    const session = service.sessions.get(account.user_id, requiredText(params, "session_id"));
    // Without `up_to_seq` the fork goes up to the last entry of the log.
    const upTo = wholeNumber(params, "up_to_seq", session.log.lastSeq, 1);
    return { session_id: forkSession(service, account, session, upTo).id };
  },

  "session.StopTurn": ({ sessions, agent }, account, params) => {
    agent.stop(sessions.get(account.user_id, requiredText(params, "session_id")));
  },

  /** A secret that comes with the answer is kept nowhere: the scripted agent has no use for it. */
  "session.AnswerApproval": ({ agent }, account, params) => {
    const decision = requiredText(params, "decision");
    // The cast of `decision` below relies on this check.
    if (!["allow", "deny", "answer"].includes(decision)) {
      throw new ServiceError("INVALID_ARGUMENT", { field: "decision" });
    }
    // Optional parts are read leniently: any scope but "session" counts as "once", an answer that
    // is no text is left out, and malformed entries of `answers` are dropped one by one without
    // refusing the rest.
    agent.answer(account.user_id, requiredText(params, "approval_id"), {
      decision: decision as "allow" | "deny" | "answer",
      scope: params.scope === "session" ? "session" : "once",
      ...(typeof params.answer === "string" ? { text: params.answer } : {}),
      ...(Array.isArray(params.answers)
        ? { answers: params.answers.filter(isQuestionAnswer) }
        : {}),
    });
  },
};

function isQuestionAnswer(value: unknown): value is { question_id: string; answers: string[] } {
  return isRecord(value) && typeof value.question_id === "string" && Array.isArray(value.answers);
}
