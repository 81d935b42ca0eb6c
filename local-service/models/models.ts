import type { LastChoice, SubscriptionAccount } from "@/core/contract/account";
import type {
  ChosenModel,
  Harness,
  ModelChoice,
  ModelChoiceGroup,
  ModelChoices,
  UnavailableSubscription,
} from "@/core/contract/catalog";
import type { ModelRequest } from "@/core/contract/session";
import { invalid, optionalText, type Sent } from "../params";
import type { Plan } from "../plan/plan";
import { ServiceError } from "../serviceError";
import { HARNESS_VENDORS, OFFERED_MODELS } from "./offeredModels";
import type { SignIn } from "./signIns";

/** Something that pays for the models of one vendor. */
type ModelSource = Omit<ModelChoiceGroup, "models"> & Required<Pick<ModelChoiceGroup, "vendor">>;

/** The models that one user can run, and what pays for them. */
export class Models {
  /** Subscriptions and keys of the user's own. */
  sources: readonly ModelSource[] = [];
  /** The accounts behind the subscriptions, also one that pays for nothing until it is signed in again. */
  subscriptions: readonly SubscriptionAccount[] = [];
  /** What the user last began a session with. */
  lastChoice: LastChoice | undefined;

  constructor(private readonly plan: Plan) {}

  subscription(id: string): SubscriptionAccount {
    const account = this.subscriptions.find(({ account_id }) => account_id === id);
    if (!account) throw new ServiceError("NOT_FOUND");
    return account;
  }

  /** Names are the user's own, and tell all accounts apart. */
  checkSubscriptionName(name: string, own?: string): void {
    const key = name.trim().toLowerCase();
    if (!key || [...key].length > 32) {
      throw new ServiceError("INVALID_ARGUMENT", { reason: "name_invalid" });
    }
    const taken = this.subscriptions.some(
      (one) => one.account_id !== own && one.name?.toLowerCase() === key,
    );
    if (taken) throw new ServiceError("CONFLICT", { reason: "name_taken" });
  }

  /** A sign-in has succeeded: adds its account, or heals the one that it was for. */
  connect({ accountId, login }: SignIn): void {
    const { provider, name, login_id } = login;
    if (accountId) {
      this.subscriptions = this.subscriptions.map((one) =>
        one.account_id === accountId ? { ...one, state: "active" } : one,
      );
    } else {
      const account_id = `sub_${login_id.slice(-8)}`;
      this.subscriptions = [
        ...this.subscriptions,
        { account_id, name, provider, state: "active", plan_label: "Pro" },
      ];
    }
  }

  /** What a harness can run with: through the plan or a key of the service's, then through the user's own sources. */
  choices(harness: Harness): ModelChoices {
    const vendors = HARNESS_VENDORS.get(harness) ?? [];
    const source = this.plan.paid ? "managed_quota_key" : "gateway_issued";
    const groups = [
      ...vendors.map((vendor): ModelSource => ({ source, vendor, is_default_source: true })),
      ...this.sources.filter(({ vendor }) => vendors.includes(vendor)),
    ].map((group): ModelChoiceGroup => ({ ...group, models: modelsOf(group) }));
    const model = groups[0]?.models?.[0]?.name;
    return {
      groups,
      default_choice: model ? { harness, model, credential_source: source } : undefined,
      unavailable_subscriptions: this.sources
        .filter((own) => own.source === "user_subscription" && !vendors.includes(own.vendor))
        .flatMap(({ source_ref, provider, label }): UnavailableSubscription[] =>
          source_ref && provider ? [{ source_ref, provider, label }] : [],
        ),
    };
  }

  /** The model that a request names, and the fields of a session that runs with it. What it leaves open is the default. */
  requested(harness: Harness, params: Partial<Sent<ModelRequest>>) {
    const source = optionalText(params, "credential_source");
    const ref =
      optionalText(params, "subscription_account_id") ?? optionalText(params, "byok_key_id");
    const group = this.choices(harness).groups?.find(
      (one) => (!source || one.source === source) && (!ref || one.source_ref === ref),
    );
    if (!group) throw invalid(params, "credential_source");

    const name = optionalText(params, "model");
    const model = group.models?.find((one) => !name || one.name === name);
    if (!model) throw invalid(params, "model");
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
}

function modelsOf({ source, vendor }: ModelSource): ModelChoice[] {
  return (OFFERED_MODELS[vendor] ?? []).map(({ beyondPlan, ...model }): ModelChoice => {
    const barred = beyondPlan === true && source === "managed_quota_key";
    return {
      ...model,
      vendor,
      choice_available: !barred,
      choice_unavailable_cause: barred ? "plan_required" : undefined,
    };
  });
}
