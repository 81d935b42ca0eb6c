import { type Empty, type Entries, entry, type Open } from "./entry";
import type {
  CredentialSourceValues,
  ModelChoiceUnavailableCauseValues,
  ModelStatusValues,
  ModelVendorValues,
} from "./values/models";
import type { HarnessKindValues, ManifestStatusValues } from "./values/runners";
import type { ReasoningEffortValues } from "./values/sessions";
import type {
  SubscriptionProviderValues,
  SubscriptionRateWindowKindValues,
  SubscriptionRateWindowStatusValues,
} from "./values/subscriptions";

export type Harness = Open<typeof HarnessKindValues>;
export type Effort = Open<typeof ReasoningEffortValues>;
export type CredentialSource = Open<typeof CredentialSourceValues>;
export type SubscriptionProvider = Open<typeof SubscriptionProviderValues>;

/** What an agent harness can do; a flag that isn't there counts as false. */
export type HarnessCapabilities = {
  supports_steer?: boolean;
  supports_side_chat?: boolean;
  /** Messages can be edited: the conversation goes back to them. */
  supports_rewind?: boolean;
  supports_images?: boolean;
  supports_file_attachments?: boolean;
  supports_radazevid?: boolean;
  supports_subagent_stop?: boolean;
  share_export?: boolean;
  /** Whose subscriptions can pay for it. */
  subscription_providers?: readonly SubscriptionProvider[];
};

/** An agent harness that the service has. */
export type HarnessManifest = {
  harness: Harness;
  manifest_id?: string;
  status?: Open<typeof ManifestStatusValues>;
  version?: string;
  capabilities?: HarnessCapabilities;
};

/** A model and who pays for it: a session's, the account's last choice, the service's default. */
export type ChosenModel = {
  harness?: Harness;
  model?: string;
  reasoning_effort?: Effort;
  credential_source?: CredentialSource;
  /** The subscription account or the key. */
  source_ref?: string;
  subscription_provider?: SubscriptionProvider;
};

/** What one harness can run with, by who pays for it. */
export type ModelChoices = {
  groups?: readonly ModelChoiceGroup[];
  default_choice?: ChosenModel;
  /** Subscriptions that the user has connected but that can't run this harness. */
  unavailable_subscriptions?: readonly UnavailableSubscription[];
};

/** One account, key or plan, with its models. */
export type ModelChoiceGroup = {
  source: CredentialSource;
  /** The subscription account or the key. */
  source_ref?: string;
  provider?: SubscriptionProvider;
  vendor?: Open<typeof ModelVendorValues>;
  label?: string;
  plan_label?: string;
  /** Tells accounts of one kind apart. */
  account_hint?: string;
  is_default_source?: boolean;
  degraded?: boolean;
  /** How much of a subscription is used, for each span of time that it is limited by. */
  rate_windows?: readonly RateWindow[];
  models?: readonly ModelChoice[];
};

export type RateWindow = {
  kind?: Open<typeof SubscriptionRateWindowKindValues>;
  status?: Open<typeof SubscriptionRateWindowStatusValues>;
  used_percent?: number;
  resets_at?: string;
};

export type ModelChoice = {
  /** The model's id. */
  name: string;
  display_name?: string;
  status?: Open<typeof ModelStatusValues>;
  vendor?: Open<typeof ModelVendorValues>;
  /** Tokens. */
  context_window?: number;
  /** In the order in which they are offered. */
  reasoning_efforts?: readonly Effort[];
  default_effort?: Effort;
  /** False for a model that is listed but can't be chosen; then the cause says why. */
  choice_available?: boolean;
  choice_unavailable_cause?: Open<typeof ModelChoiceUnavailableCauseValues>;
  radazevid_available?: boolean;
};

export type UnavailableSubscription = {
  source_ref: string;
  provider: SubscriptionProvider;
  label?: string;
};

/** A model that the service knows, whoever pays for it. */
export type CatalogModel = {
  /** The model's id. */
  name: string;
  display_name?: string;
  vendor?: Open<typeof ModelVendorValues>;
  status?: Open<typeof ModelStatusValues>;
  credential_sources?: readonly CredentialSource[];
  recommended?: boolean;
  /** The lowest comes first. */
  recommended_rank?: number;
  /** Whose subscriptions can pay for it. */
  subscription_access?: readonly { provider: SubscriptionProvider }[];
};

export const catalogCalls = {
  "catalog.GetEffectiveCapabilities": entry<{
    params: { harness?: Harness; workspace_id?: string };
    reply: { items?: readonly { harness: Harness; capabilities?: HarnessCapabilities }[] };
  }>(),
  "catalog.ListManifests": entry<{
    params: Empty;
    reply: { items?: readonly HarnessManifest[] };
  }>(),
  "catalog.ListModelChoices": entry<{ params: { harness: Harness }; reply: ModelChoices }>(),
  "catalog.ListModels": entry<{
    params: { harness?: Harness; credential_source?: CredentialSource; include_retired?: boolean };
    reply: { items?: readonly CatalogModel[] };
  }>(),
} satisfies Entries;
