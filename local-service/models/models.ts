import type { ByokConfig, LastChoice, ModelConfig } from "@/core/contract/account";
import type { ParamsOf } from "@/core/contract/calls";
import type {
  ChosenModel,
  Harness,
  ModelChoice,
  ModelChoiceGroup,
  ModelChoices,
  SubscriptionProvider,
  UnavailableSubscription,
} from "@/core/contract/catalog";
import type { ModelRequest } from "@/core/contract/session";
import { invalid, optionalText, type Sent } from "../params";
import type { Plan } from "../plan/plan";
import type { Random } from "../random";
import { ServiceError } from "../serviceError";
import { ApiKeys } from "./apiKeys";
import { capabilitiesOf, harnessOfVendor, runsKey } from "./harnesses";
import { OFFERED_MODELS, type OfferedModel, offeredModel, PLAN_MODELS } from "./offeredModels";
import { PLAN_KEY_ID, PlanKey } from "./planKey";
import { SubscriptionAccounts } from "./subscriptionAccounts";

/** Whose subscriptions can be connected, and whose models they pay for. */
export const SUBSCRIPTION_VENDORS: Readonly<Record<string, string>> = {
  chatgpt: "openai",
  claude: "anthropic",
};

/** What pays for one user's models. Everything that depends on it goes by this one state. */
export class Models {
  readonly planKey = new PlanKey();
  readonly keys: ApiKeys;
  readonly accounts: SubscriptionAccounts;
  /** A turn whose source runs out goes on with the next one. */
  fallback = false;
  /** The same in the order of all sources, for clients that know it. */
  autoFallback = false;
  /** What the user last began a session with, whether or not that is still offered. */
  lastChoice: LastChoice | undefined;

  constructor(
    private readonly plan: Plan,
    random: Random,
    cloudRuns: () => boolean,
  ) {
    this.keys = new ApiKeys(random);
    this.accounts = new SubscriptionAccounts(random, cloudRuns);
  }

  get config(): ModelConfig {
    const providers = Object.keys(SUBSCRIPTION_VENDORS);
    return {
      byoks: [...(this.plan.paid ? [this.planKey.record] : []), ...this.keys.all],
      subscriptions: this.accounts.all,
      subscriptions_open: providers.some((provider) => !this.accounts.isFull(provider)),
      available_providers: providers,
      fallback_to_managed: this.fallback,
      auto_source_fallback: this.autoFallback,
      fallback_order: this.fallbackOrder,
      last_choice: this.lastChoice,
    };
  }

  /** Subscriptions come first, the plan last. */
  private get fallbackOrder() {
    const own = [
      ...this.accounts.all.map((one) => ["user_subscription", one.account_id] as const),
      ...this.keys.all.map((one) => ["user_api_key", one.byok_id ?? ""] as const),
      ...(this.plan.paid ? [["managed_quota_key", PLAN_KEY_ID] as const] : []),
    ];
    return own.map(([credential_source, group]) => ({ credential_source, group }));
  }

  /** Changes the plan's key or one of the user's own. */
  updateKey(id: string, params: Partial<Sent<ParamsOf<"account.UpdateByok">>>): ByokConfig {
    if (id === PLAN_KEY_ID && this.plan.paid) return this.planKey.update(params);
    return this.keys.update(id, params);
  }

  /** What a harness can run with: through the plan or a key of the service's, then through the user's own sources. */
  choices(harness: Harness): ModelChoices {
    const groups = [
      this.serviceGroup(harness),
      ...this.accountGroups(harness),
      ...this.keys.all
        .filter(({ base_url }) => runsKey(harness, base_url))
        .map(
          (key): ModelChoiceGroup => ({
            source: "user_api_key",
            source_ref: key.byok_id,
            vendor: this.keys.vendors.get(key.byok_id ?? ""),
            label: key.label,
            account_hint: key.masked_key,
            models: (key.models ?? []).map(choiceOf),
          }),
        ),
    ].filter(({ models }) => models?.length);
    const [first] = groups;
    const model = first?.models?.[0]?.name;
    return {
      groups,
      default_choice: model
        ? { harness, model, credential_source: first.source, source_ref: first.source_ref }
        : undefined,
      unavailable_subscriptions: this.payingAccounts
        .filter(({ provider }) => !runsOn(harness, provider))
        .map(
          ({ account_id, provider, name }): UnavailableSubscription => ({
            source_ref: account_id,
            provider,
            label: name,
          }),
        ),
    };
  }

  /** Why what a session runs on doesn't pay for its next turn, if so: it has gone, or nothing is left. */
  whyUnpaid(record: ChosenModel): "credential_missing" | "quota_exhausted" | undefined {
    if (!this.isThere(record)) return "credential_missing";
    const usedUp = record.credential_source === "managed_quota_key" && this.plan.usedUp;
    return usedUp ? "quota_exhausted" : undefined;
  }

  private isThere({ credential_source, source_ref }: ChosenModel): boolean {
    switch (credential_source) {
      case "managed_quota_key":
        return this.plan.paid;
      case "user_subscription":
        return this.payingAccounts.some(({ account_id }) => account_id === source_ref);
      case "user_api_key":
        return this.keys.all.some(({ byok_id }) => byok_id === source_ref);
      default:
        return true;
    }
  }

  /** The model that a request names, and the fields of a session that runs with it. What it leaves open is the default. */
  requested(harness: Harness, params: Partial<Sent<ModelRequest>>) {
    const source = optionalText(params, "credential_source");
    const ref =
      optionalText(params, "subscription_account_id") ?? optionalText(params, "byok_key_id");
    const groups = (this.choices(harness).groups ?? []).filter(
      (one) => (!source || one.source === source) && (!ref || one.source_ref === ref),
    );
    if (groups.length === 0) throw invalid(params, "credential_source");

    const name = optionalText(params, "model");
    const [found] = groups.flatMap((group) =>
      (group.models ?? [])
        .filter((one) => !name || one.name === name)
        .map((model) => ({ group, model })),
    );
    if (!found) throw invalid(params, "model");
    const { group, model } = found;
    if (!model.choice_available) throw new ServiceError("PLAN_REQUIRED");

    const effort = optionalText(params, "reasoning_effort");
    const fields: ChosenModel = {
      harness,
      model: model.name,
      reasoning_effort:
        model.reasoning_efforts?.find((one) => one === effort) ?? model.default_effort,
      credential_source: group.source,
      source_ref: group.source_ref,
      subscription_provider: group.provider,
    };
    return { model, fields };
  }

  private serviceGroup(harness: Harness): ModelChoiceGroup {
    const { paid } = this.plan;
    const models = (paid ? this.planKey.record.models : PLAN_MODELS) ?? [];
    const own = models.map(offeredModel).filter((model) => model !== undefined);
    return {
      source: paid ? "managed_quota_key" : "gateway_issued",
      is_default_source: true,
      models: own
        .filter(({ vendor }) => harnessOfVendor(vendor) === harness)
        .map(({ name, beyondPlan }): ModelChoice => {
          const barred = beyondPlan === true && paid;
          return {
            ...choiceOf(name),
            choice_available: !barred,
            choice_unavailable_cause: barred ? "plan_required" : undefined,
          };
        }),
    };
  }

  /** Those that are signed in; the first of each provider is the one that new sessions start on. */
  private get payingAccounts() {
    return this.accounts.all
      .filter(({ state, disconnecting }) => state === "active" && !disconnecting)
      .map((account) => ({ ...account, provider: account.provider ?? "" }))
      .sort((a, b) => Number(b.is_default ?? false) - Number(a.is_default ?? false));
  }

  private accountGroups(harness: Harness): ModelChoiceGroup[] {
    return this.payingAccounts
      .filter(({ provider }) => runsOn(harness, provider))
      .map(({ account_id, provider, name, plan_label, account_hint, state_unknown }) => ({
        source: "user_subscription",
        source_ref: account_id,
        provider,
        vendor: SUBSCRIPTION_VENDORS[provider],
        label: name,
        plan_label,
        account_hint,
        degraded: state_unknown,
        rate_windows: this.accounts.rateWindows.get(account_id),
        models: OFFERED_MODELS.filter(
          ({ vendor, status }) =>
            vendor === SUBSCRIPTION_VENDORS[provider] && status === "available",
        ).map(({ name }) => choiceOf(name)),
      }));
  }
}

const runsOn = (harness: Harness, provider: SubscriptionProvider) =>
  capabilitiesOf(harness).subscription_providers?.includes(provider) === true;

/** A key may list models that the catalogue doesn't know. */
function choiceOf(name: string): ModelChoice {
  const known: Partial<OfferedModel> = offeredModel(name) ?? { status: "available" };
  const { beyondPlan, recommended, recommended_rank, ...facts } = known;
  return { ...facts, name, choice_available: true };
}
