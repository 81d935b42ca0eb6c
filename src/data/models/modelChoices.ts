/** The reply of "catalog.ListModelChoices": what one harness can run with, by who pays for it. */
export type ModelChoices = {
  readonly groups: readonly ModelChoiceGroup[];
  readonly default_choice?: {
    readonly harness?: string;
    readonly model?: string;
    readonly credential_source?: string;
    readonly source_ref?: string;
  };
  /** Subscriptions that the user has connected but that can't run this harness. */
  readonly unavailable_subscriptions?: readonly {
    readonly source_ref: string;
    readonly provider: string;
    readonly label?: string;
  }[];
};

/** One account, key or plan, with its models. */
export type ModelChoiceGroup = {
  /** A credential source, such as "managed_quota_key". */
  readonly source: string;
  /** The subscription account or the key. */
  readonly source_ref?: string;
  readonly provider?: string;
  readonly vendor?: string;
  readonly label?: string;
  readonly plan_label?: string;
  /** Tells accounts of one kind apart. */
  readonly account_hint?: string;
  readonly is_default_source?: boolean;
  readonly degraded?: boolean;
  readonly models: readonly ModelChoice[];
};

export type ModelChoice = {
  /** The model's id. */
  readonly name: string;
  readonly display_name?: string;
  readonly vendor?: string;
  /** Tokens. */
  readonly context_window?: number;
  /** In the order in which they are offered. */
  readonly reasoning_efforts?: readonly string[];
  readonly default_effort?: string;
  /** False for a model that is listed but can't be chosen; then the cause says why. */
  readonly choice_available?: boolean;
  readonly choice_unavailable_cause?: string;
  readonly radazevid_available?: boolean;
};

/** A pick under way, from the model sheet. */
export type ModelDraft = {
  /** Empty for none. */
  readonly model: string;
  /** The key of the chosen group; empty for none. */
  readonly group: string;
  readonly effort?: string;
};

/** A draft, and whether its effort was asked for; if not, it is only what the model takes anyway. */
export type ModelPick = { readonly draft: ModelDraft; readonly effortPicked: boolean };

/** The first model of that name, in the service's order. */
export function findModelChoice(
  choices: ModelChoices | undefined,
  name: string | undefined,
): ModelChoice | undefined {
  if (!choices || !name) return undefined;
  for (const { models } of choices.groups) {
    const found = models.find((model) => model.name === name);
    if (found) return found;
  }
  return undefined;
}
