import type { Account } from "../accounts/accounts";
import type { LocalService } from "../localService";
import { defineOperations } from "../operation";
import { flag, invalid, oneOf, optionalText, requiredText } from "../params";
import { ServiceError } from "../serviceError";

/** Whose subscriptions can be connected by a sign-in. */
export const SIGN_IN_PROVIDERS = ["chatgpt", "claude"] as const;

const MOST_ACCOUNTS = 10;

/** The sign-in runs on the cloud computer, so that has to be on. */
export function cloudComputerRuns({ machines }: LocalService, { user_id }: Account): boolean {
  return machines
    .of(user_id)
    .all.some(({ kind, status }) => kind === "cloud_vm" && status === "online");
}

export const signInOperations = defineOperations({
  "account.StartSubscriptionLogin": (service, account, params, origin) => {
    const { signIns } = service;
    const { user_id } = account;
    const models = service.models.of(user_id);
    const provider = oneOf(params, "provider", SIGN_IN_PROVIDERS);
    if (!flag(params, "accept_terms")) throw invalid(params, "accept_terms");
    if (!cloudComputerRuns(service, account)) throw new ServiceError("ENV_NOT_READY");
    const accountId = optionalText(params, "account_id");
    if (accountId) {
      const { name } = models.subscription(accountId);
      return signIns.begin({ userId: user_id, provider, accountId, name }, origin).login;
    }
    const name = requiredText(params, "name");
    models.checkSubscriptionName(name);
    const own = models.subscriptions.filter((one) => one.provider === provider);
    if (own.length >= MOST_ACCOUNTS) {
      throw new ServiceError("LIMIT_EXCEEDED", { reason: "account_limit" });
    }
    return signIns.begin({ userId: user_id, provider, name }, origin).login;
  },

  "account.GetSubscriptionLogin": ({ signIns }, { user_id }, params) =>
    signIns.of(user_id, requiredText(params, "login_id")).login,

  "account.SubmitSubscriptionLoginCode": ({ signIns, models }, { user_id }, params) => {
    const signIn = signIns.of(user_id, requiredText(params, "login_id"));
    if (signIn.login.status !== "awaiting_code") throw new ServiceError("CONFLICT");
    if (requiredText(params, "code") !== signIn.pasted) signIns.refusePaste(signIn);
    models.of(user_id).connect(signIn);
    signIns.end(signIn, "succeeded");
    return signIn.login;
  },

  "account.CancelSubscriptionLogin": ({ signIns }, { user_id }, params) =>
    signIns.end(signIns.of(user_id, requiredText(params, "login_id")), "cancelled"),
});
