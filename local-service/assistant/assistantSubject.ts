/*
 * Offers the assistant's operations and keeps an Assistant for each user. An operation finds the
 * caller's Assistant by user id and hands it the parameters it needs. Status and reset use the
 * language of the request, while a question is answered in the language it is written in.
 */
import type { AssistantStatus } from "@/core/contract/assistant";
import { defineOperations } from "../operation";
import { requiredText, wholeNumber } from "../params";
import { PerUser } from "../perUser";
import { ServiceError } from "../serviceError";
import type { Subject } from "../subject";
import { Assistant } from "./assistant";
import { seedBusyAssistant } from "./busyAssistant";

const operations = defineOperations({
  "assistant.GetStatus": ({ assistant }, { user_id }, _params, { language }) =>
    assistant.of(user_id).status(language),

  "assistant.Ask": ({ assistant }, { user_id }, params) =>
    assistant
      .of(user_id)
      .ask(requiredText(params, "question"), requiredText(params, "client_msg_id")),

  "assistant.Reset": ({ assistant }, { user_id }, _params, { language }) =>
    assistant.of(user_id).reset(language),

  "session.ListAssistantSessions": ({ assistant }, { user_id }, params) => ({
    items: assistant.of(user_id).chats.slice(0, wholeNumber(params, "limit", 50, 1)),
  }),
});

export const assistantSubject: Subject<{ assistant: PerUser<Assistant> }> = {
  create: (service) => ({
    assistant: new PerUser((userId) => {
      // An id without an account ends in NOT_FOUND, because an Assistant needs the account for its
      // plan, its project and its sessions.
      const account = service.accounts.all.find(({ user_id }) => user_id === userId);
      if (!account) throw new ServiceError("NOT_FOUND");
      return new Assistant(service, account);
    }),
  }),

  operations,

  seed: { busy: seedBusyAssistant },

  troubles: {
    // Reaches the accounts that exist at this moment. Null becomes undefined, which lets the plan
    // decide again.
    assistant({ accounts, assistant }, reason: AssistantStatus["reason"] | null) {
      for (const { user_id } of accounts.all) assistant.of(user_id).reason = reason ?? undefined;
    },
  },
};
