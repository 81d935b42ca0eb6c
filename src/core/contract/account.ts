import type { ChosenModel, SubscriptionProvider } from "./catalog";
import { type Empty, type Entries, entry, type Open } from "./entry";
import type { LoginMethodValues } from "./values/account";
import type { OperationStatusValues } from "./values/resourcePlatform";
import type { SubscriptionCredentialStateValues } from "./values/subscriptions";

/** The signed-in user. */
export type Me = {
  user_id: string;
  display_name?: string;
  email?: string;
  workspace_id?: string;
  login_methods?: readonly Open<typeof LoginMethodValues>[];
  /** What is switched on for this user, such as "local_exec". */
  features?: readonly string[];
};

/** The model that the account last worked with. */
export type LastChoice = ChosenModel;

/** An account with an outside provider that pays for models. */
export type SubscriptionAccount = {
  account_id: string;
  name?: string;
  provider?: SubscriptionProvider;
  plan_label?: string;
  /** Tells accounts of one provider apart. */
  account_hint?: string;
  /** "needs_reauth" once the user has to sign in there again. */
  state?: Open<typeof SubscriptionCredentialStateValues>;
};

export type ModelConfig = {
  last_choice?: LastChoice;
  subscriptions?: readonly SubscriptionAccount[];
};

export const accountCalls = {
  "account.DeleteAccount": entry<{
    params: { user_id: string; confirm: "delete_account"; apple_authorization_code?: string };
    reply: { operation_id: string };
  }>("operation_id"),
  "account.GetDataDeletion": entry<{
    params: Empty;
    reply: { status?: Open<typeof OperationStatusValues> };
  }>(),
  "account.GetMe": entry<{ params: Empty; reply: Me }>("user_id"),
  "account.GetModelConfig": entry<{ params: Empty; reply: ModelConfig }>(),
  "account.SetAutoSourceFallback": entry<{ params: { enabled: boolean }; reply: ModelConfig }>(),
  "account.UpdateProfile": entry<{ params: { display_name: string }; reply: Me }>("user_id"),
} satisfies Entries;
