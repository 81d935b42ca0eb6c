import type { Operations } from "./operation";

export const accountOperations: Operations = {
  "account.GetMe": (_service, account) => {
    const { admitted: _, ...user } = account;
    return user;
  },
};
