import type { ChosenModel, CredentialSource, SubscriptionProvider } from "./catalog";
import {
  asksOnly,
  type Empty,
  type Entries,
  entry,
  type Open,
  once,
  repeatable,
  urgent,
} from "./entry";
import type { LoginMethodValues } from "./values/account";
import type {
  ByokManagedByValues,
  ManagedByokAvailabilityValues,
  ModelVendorValues,
} from "./values/models";
import type { OperationStatusValues } from "./values/resourcePlatform";
import type {
  SubscriptionCredentialStateValues,
  SubscriptionLoginOriginValues,
} from "./values/subscriptions";

/** The signed-in user. */
export type User = {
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
  /** The user's own name for it. */
  name?: string;
  provider?: SubscriptionProvider;
  plan_label?: string;
  /** Tells accounts of one provider apart. */
  account_hint?: string;
  /** "needs_reauth" once the user has to sign in there again. */
  state?: Open<typeof SubscriptionCredentialStateValues>;
  /** The service couldn't read the account from the cloud computer. */
  state_unknown?: boolean;
  /** It goes with the cloud computer's next run. */
  disconnecting?: boolean;
  /** "manual" when it was signed in from the terminal, where the agent can read the credential. */
  login_origin?: Open<typeof SubscriptionLoginOriginValues>;
  /** Among the accounts of its provider, the one that new sessions start on. */
  is_default?: boolean;
  /** Runs the work outside chats; without one the service's choice. */
  assistant_model?: string;
};

/** An API key that pays for models: the user's own, or the one that comes with the plan. */
export type ByokConfig = {
  /** Old keys have none. */
  byok_id?: string;
  credential_ref?: string;
  /** The user's own name for it. */
  label?: string;
  base_url?: string;
  /** The address lies in a private network, where the cloud computer doesn't reach it. */
  base_url_private?: boolean;
  /** All that is ever told of the key. */
  masked_key?: string;
  /** Those that the model picker offers, in the user's order. */
  models?: readonly string[];
  /** Runs the work outside chats; without one a light model of the list. */
  assistant_model?: string;
  /** "system" for the plan's key. */
  managed_by?: Open<typeof ByokManagedByValues>;
  /** Of the plan's key: whether the user's plan includes it. */
  availability?: Open<typeof ManagedByokAvailabilityValues>;
  /** Of the plan's key: the user has changed its list of models. */
  models_customized?: boolean;
  /** Of the plan's key: the plan has changed, so that all of its models are listed again. */
  models_fallback?: boolean;
};

/** All that pays for the user's models. */
export type ModelConfig = {
  byoks?: readonly ByokConfig[];
  /** The only key, as an older service names it. */
  byok?: ByokConfig;
  subscriptions?: readonly SubscriptionAccount[];
  /** Whether another subscription may be connected now. */
  subscriptions_open?: boolean;
  /** Whose subscriptions can be connected. */
  available_providers?: readonly SubscriptionProvider[];
  /** A turn whose source runs out goes on with the next one that has the same model. */
  fallback_to_managed?: boolean;
  /** A turn whose source runs out goes on with the next one of `fallback_order`. */
  auto_source_fallback?: boolean;
  fallback_order?: readonly { credential_source: CredentialSource; group: string }[];
  last_choice?: LastChoice;
};

/** What a key's endpoint offers. */
export type ListByokVendorModelsResponse = {
  models?: readonly string[];
  /** The lowest rank first. */
  recommended?: readonly { model: string; recommended_rank?: number }[];
};

type ByokFields = {
  api_key: string;
  base_url: string;
  models: readonly string[];
  label?: string;
  assistant_model?: string;
  vendor?: Open<typeof ModelVendorValues>;
};

/** What is left of what the user has paid in. */
export type Balance = { balance_cents?: number; currency?: string };

export const accountCalls = {
  "account.AddByok": repeatable<{ params: ByokFields; reply: ByokConfig }>(),
  "account.DeleteAccount": repeatable<{
    params: { user_id: string; confirm: "delete_account"; apple_authorization_code?: string };
    reply: { operation_id: string };
  }>("operation_id"),
  "account.DisconnectSubscription": repeatable<{ params: Empty; reply: ModelConfig }>(),
  "account.GetBalance": entry<{ params: Empty; reply: Balance }>(),
  "account.GetDataDeletion": entry<{
    params: Empty;
    reply: { status?: Open<typeof OperationStatusValues> };
  }>(),
  "account.GetMe": urgent(entry<{ params: Empty; reply: User }>("user_id")),
  "account.GetModelConfig": entry<{ params: Empty; reply: ModelConfig }>(),
  "account.ListByokVendorModels": asksOnly<{
    params: { byok_id?: string; base_url?: string; api_key?: string };
    reply: ListByokVendorModelsResponse;
  }>(),
  "account.RemoveByok": repeatable<{ params: Empty; reply: Empty }>(),
  "account.RenameSubscription": once<{ params: { name: string }; reply: ModelConfig }>(),
  "account.SetAutoSourceFallback": once<{
    params: { enabled: boolean };
    reply: ModelConfig;
  }>(),
  /** Writes the field `byok_fallback_to_platform` of the user's configuration. */
  "account.SetByokFallback": once<{ params: { enabled: boolean }; reply: ModelConfig }>(),
  "account.SetDefaultSubscription": once<{ params: Empty; reply: ModelConfig }>(),
  "account.SetManagedFallback": once<{ params: { enabled: boolean }; reply: ModelConfig }>(),
  "account.SetSubscriptionAssistantModel": once<{
    params: { model: string };
    reply: ModelConfig;
  }>(),
  "account.UpdateByok": once<{
    params: Partial<ByokFields> & { reset_models?: true; reset_assistant_model?: true };
    reply: ByokConfig;
  }>(),
  "account.UpdateProfile": once<{ params: { display_name: string }; reply: User }>("user_id"),
} satisfies Entries;
