import type { Operations } from "./operation";

export const accountOperations: Operations = {
  "account.GetMe": (_service, account) => {
    const { admitted: _, ...user } = account;
    return user;
  },

  "account.GetModelConfig": ({ holdings }, account) => ({
    last_choice: holdings.of(account.user_id).lastChoice,
  }),

  "workspace.Get": (_service, { workspace_id }) => ({ workspace_id }),

  "billing.GetSubscription": ({ holdings }, account) => ({
    plus: { state: holdings.of(account.user_id).plus },
  }),

  "notify.ListNotifications": ({ notifications }, account) => ({
    unread_count: notifications.unread(account.user_id),
  }),
};
