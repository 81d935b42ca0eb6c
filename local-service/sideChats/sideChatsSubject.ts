/*
 * Offers side chats to the client as operations and passes their events on to the user who owns
 * the session. The operations read the parameters and leave the rules on turns and ownership to
 * `SideChats`; only opening a chat also looks at the session itself.
 */
import { capabilitiesOf } from "../models/harnesses";
import { defineOperations } from "../operation";
import { flag, optionalText, requiredText } from "../params";
import { ServiceError } from "../serviceError";
import type { Subject } from "../subject";
import { SideChats, type SideChatTrouble } from "./sideChats";

const operations = defineOperations({
  "session.OpenSideChat": ({ sessions, sideChats }, { user_id }, params) => {
    const session = sessions.get(user_id, requiredText(params, "session_id"));
    // The session's harness decides whether it can have a side chat. This is asked only on
    // opening, not with each message.
    if (!capabilitiesOf(session.record.harness).supports_side_chat) {
      throw new ServiceError("CONFLICT", { reason: "side_chat_unsupported" });
    }
    return sideChats.open(session, requiredText(params, "client_ref"));
  },

  "session.GetSideChat": ({ sideChats }, { user_id }, params) =>
    sideChats.get(user_id, requiredText(params, "side_chat_id")),

  "session.SendSideChatMessage": ({ sideChats }, { user_id }, params) =>
    sideChats.send(user_id, requiredText(params, "side_chat_id"), {
      client_msg_id: requiredText(params, "client_msg_id"),
      input: optionalText(params, "text") ?? "",
      retry: flag(params, "retry"),
    }),

  "session.StopSideChat": ({ sideChats }, { user_id }, params) => {
    const id = requiredText(params, "side_chat_id");
    sideChats.stop(user_id, id, requiredText(params, "turn_id"));
  },
});

export const sideChatsSubject: Subject<{ sideChats: SideChats }> = {
  create: ({ clock, random, pace }) => ({ sideChats: new SideChats(clock, random, pace) }),
  operations,
  start({ sideChats, hub }) {
    // Until this is set, events go to a listener that does nothing.
    sideChats.onEvent = (userId, event) => hub.tellUser(userId, "side_chat.event", event);
  },
  troubles: {
    sideChat({ sideChats }, trouble: SideChatTrouble) {
      // Replaces all that was wished for before, so an empty object calls off whatever hasn't
      // happened yet.
      sideChats.trouble = trouble;
    },
  },
};
