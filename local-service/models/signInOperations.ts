/*
 * Takes a subscription sign-in from its start to a pasted code or a cancellation. The pending
 * sign-in is kept in signIns and found again by user and login id; the user's accounts change only
 * in connectAccount, once the code has matched.
 */
import type { LocalService } from "../localService";
import { defineOperations } from "../operation";
import { flag, invalid, oneOf, optionalText, requiredText } from "../params";
import { ServiceError } from "../serviceError";
import { SUBSCRIPTION_VENDORS } from "./models";
import type { SignIn } from "./signIns";
import { refusal } from "./subscriptionAccounts";

/** The sign-in has succeeded: adds its account, or heals the one that it was for. */
export function connectAccount({ models }: LocalService, { userId, accountId, login }: SignIn) {
  const { accounts } = models.of(userId);
  if (accountId) accounts.heal(accountId);
  else accounts.add({ name: login.name, provider: login.provider, plan_label: "Pro" });
}

export const signInOperations = defineOperations({
  "account.StartSubscriptionLogin": ({ signIns, models }, { user_id }, params, { origin }) => {
    const { accounts } = models.of(user_id);
    const provider = oneOf(params, "provider", Object.keys(SUBSCRIPTION_VENDORS));
    if (!flag(params, "accept_terms")) throw invalid(params, "accept_terms");
    // The sign-in runs on the cloud computer.
    if (!accounts.cloudRuns()) throw new ServiceError("ENV_NOT_READY");
    const accountId = optionalText(params, "account_id");
    // Signing in again to an existing account keeps its name, and skips the name and limit checks
    // because no account is added.
    if (accountId) {
      const { name } = accounts.get(accountId);
      return signIns.begin({ userId: user_id, provider, accountId, name }, origin).login;
    }
    const name = requiredText(params, "name");
    // Checked before the sign-in begins, so a bad name or a full provider is refused before the
    // user goes through it.
    accounts.checkName(name);
    if (accounts.isFull(provider)) throw refusal("account_limit");
    return signIns.begin({ userId: user_id, provider, name }, origin).login;
  },

  "account.GetSubscriptionLogin": ({ signIns }, { user_id }, params) =>
    signIns.of(user_id, requiredText(params, "login_id")).login,

  "account.SubmitSubscriptionLoginCode": (service, { user_id }, params) => {
    const { signIns } = service;
    const signIn = signIns.of(user_id, requiredText(params, "login_id"));
    // Without this, submitting the code again after success could add the account a second time.
    if (signIn.login.status !== "awaiting_code") throw new ServiceError("CONFLICT");
    if (requiredText(params, "code") !== signIn.pasted) signIns.refusePaste(signIn);
    // Comes before the end, so that a sign-in whose account can't be connected isn't marked as
    // succeeded.
    connectAccount(service, signIn);
    signIns.end(signIn, "succeeded");
    return signIn.login;
  },

  "account.CancelSubscriptionLogin": ({ signIns }, { user_id }, params) =>
    signIns.end(signIns.of(user_id, requiredText(params, "login_id")), "cancelled"),
});
