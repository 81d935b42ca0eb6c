import type { SubscriptionProvider } from "./catalog";
import { type Empty, type Entries, entry, type Open, repeatable } from "./entry";
import type { SubscriptionLoginStatusValues } from "./values/subscriptions";

/** How a sign-in with a provider of subscriptions stands. It runs on the user's cloud computer. */
export type SubscriptionLogin = {
  login_id: string;
  provider?: SubscriptionProvider;
  status?: Open<typeof SubscriptionLoginStatusValues>;
  /** Where the user allows it. */
  verification_url?: string;
  /** To be entered there. */
  user_code?: string;
  /** What went wrong last, in words for the user. */
  error?: string;
  /** Of the account that has been connected. */
  name?: string;
};

const ENDED: readonly string[] = ["succeeded", "failed", "expired", "cancelled"];

export const hasEnded = ({ status = "" }: SubscriptionLogin) => ENDED.includes(status);

/** Entries of the module "account" that belong to a sign-in. */
export const subscriptionLoginCalls = {
  "account.CancelSubscriptionLogin": repeatable<{ params: Empty; reply: Empty }>(),
  "account.GetSubscriptionLogin": entry<{ params: Empty; reply: SubscriptionLogin }>("login_id"),
  "account.StartSubscriptionLogin": repeatable<{
    params: {
      provider: SubscriptionProvider;
      accept_terms: boolean;
      account_id?: string;
      new_account?: boolean;
      name?: string;
    };
    reply: SubscriptionLogin;
  }>("login_id"),
  "account.SubmitSubscriptionLoginCode": repeatable<{
    params: { code: string };
    reply: SubscriptionLogin;
  }>("login_id"),
} satisfies Entries;
