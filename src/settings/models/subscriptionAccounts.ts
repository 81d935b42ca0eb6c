import type { SubscriptionAccount } from "@/core/contract/account";
import { textKey } from "@/i18n/textKey";
import { providerName } from "./subscriptionProviders";

/** Characters, not UTF-16 units. */
const SUB_NAME_MAX = 32;

/** What the list of sources says of an account. `translate`: the text is for `t`. */
export function subscriptionLine(account: SubscriptionAccount): {
  text: string;
  warn: boolean;
  translate: boolean;
} {
  const { state, login_origin, state_unknown, plan_label, account_hint } = account;
  const told = (text: string, warn: boolean) => ({ text, warn, translate: true });
  if (state === "needs_reauth") return told(textKey("Authorization expired"), true);
  if (login_origin === "manual") {
    return told(textKey("Signed in from the terminal — the agent can read this credential"), true);
  }
  if (state_unknown) return told(textKey("Status unknown"), false);
  const text = [plan_label, account_hint].filter(Boolean).join(" · ");
  return { text, warn: false, translate: false };
}

/** What the account's own page asks the user to see to, for `t`. */
export function subscriptionIssue({
  state,
  login_origin,
}: SubscriptionAccount): { title: string; sub: string } | undefined {
  if (state === "needs_reauth") {
    return {
      title: textKey("Authorization expired"),
      sub: textKey("Reconnect to keep using this plan"),
    };
  }
  if (login_origin === "manual") {
    return {
      title: textKey("Signed in from the terminal"),
      sub: textKey("The agent can read this credential"),
    };
  }
  return undefined;
}

/** What can be wrong with a name that isn't blank, by the service's reasons; for `t`. */
export const NAME_REFUSALS = {
  name_taken: textKey("Another account already uses this name"),
  name_invalid: textKey("Names can be up to 32 characters"),
};

type Accounts = readonly SubscriptionAccount[];

const isNamed = (name: string) => (account: SubscriptionAccount) =>
  account.name?.toLowerCase() === name.toLowerCase();

/** What a new account is called unless the user says otherwise: "ChatGPT", then "ChatGPT (2)". */
export function nextSubName(accounts: Accounts, provider: string): string {
  const base = providerName(provider);
  let name = base;
  for (let n = 2; accounts.some(isNamed(name)); n++) name = `${base} (${n})`;
  return name;
}

/** What is wrong with an account's name, for `t`; empty when nothing is. `own` is the account itself. */
export function subNameError(name: string, accounts: Accounts, own?: string): string {
  const wanted = name.trim();
  if (!wanted) return textKey("Enter a name");
  if ([...wanted].length > SUB_NAME_MAX) return NAME_REFUSALS.name_invalid;
  const others = accounts.filter(({ account_id }) => account_id !== own);
  return others.some(isNamed(wanted)) ? NAME_REFUSALS.name_taken : "";
}
