/*
 * Answers what the signed-in user may know and change about their own account. Most replies are
 * read from the user's holdings, and the one update writes back there, so a later read shows it.
 * Ids sent by the caller are compared with the account and never used to look up someone else's
 * data.
 */
import { fieldsOf } from "@/core/contract/outsideData";
import { ServiceError } from "../serviceError";
import type { Operations } from "./operation";

export const accountOperations: Operations = {
  "account.GetMe": (_service, account) => {
    // Keeps admitted out of the reply. Every other field of the account is passed on, so a field
    // added there shows up here as well.
    const { admitted: _, ...user } = account;
    return user;
  },

  "account.GetModelConfig": ({ holdings }, account) => ({
    last_choice: holdings.of(account.user_id).lastChoice,
  }),

  "workspace.Get": ({ holdings }, { user_id, workspace_id }) => ({
    workspace_id,
    settings: holdings.of(user_id).workspaceSettings,
  }),

  "workspace.UpdateSettings": ({ holdings }, { user_id, workspace_id }, params) => {
    if (params.workspace_id !== workspace_id) throw new ServiceError("NOT_FOUND");
    // The merge is shallow: {a: 1, b: 2} with {b: 3} sent gives {a: 1, b: 3}, while a nested
    // object is replaced whole.
    const settings = { ...holdings.of(user_id).workspaceSettings, ...fieldsOf(params.settings) };
    holdings.give(user_id, { workspaceSettings: settings });
    return { workspace_id, settings };
  },

  "billing.GetSubscription": ({ holdings }, account) => ({
    plus: { state: holdings.of(account.user_id).plus },
  }),

  "modelquota.GetManagedQuota": ({ holdings }, account) => holdings.of(account.user_id).quota,

  "config.GetConfig": ({ holdings }, account, params) => {
    // Another scope, or another user's id, gets the same answer as something that doesn't exist.
    const isOwn = params.scope === "user" && params.scope_id === account.user_id;
    if (!isOwn) throw new ServiceError("NOT_FOUND");
    return { default_message_delivery: holdings.of(account.user_id).messageDelivery };
  },

  "notify.ListNotifications": ({ notifications }, account) => ({
    unread_count: notifications.unread(account.user_id),
  }),
};
