import { optionalText, type Params } from "../params";
import type { Plan } from "../plan/plan";
import { ServiceError } from "../serviceError";
import { HARNESS_VENDORS, OFFERED_MODELS } from "./offeredModels";

/** Something that pays for the models of one vendor. */
export type ModelSource = {
  source: string;
  vendor: string;
  source_ref?: string;
  provider?: string;
  label?: string;
  plan_label?: string;
  account_hint?: string;
};

/** The models that one user can run, and what pays for them. */
export class Models {
  /** Subscriptions and keys of the user's own. */
  sources: readonly ModelSource[] = [];
  /** What the user last began a session with. */
  lastChoice: Readonly<Record<string, string | undefined>> | undefined;

  constructor(private readonly plan: Plan) {}

  /** What a harness can run with: through the plan or a key of the service's, then through the user's own sources. */
  choices(harness: string) {
    const vendors = HARNESS_VENDORS.get(harness) ?? [];
    const source = this.plan.state === "none" ? "gateway_issued" : "managed_quota_key";
    const sources: ModelSource[] = [
      ...vendors.map((vendor) => ({ source, vendor, is_default_source: true })),
      ...this.sources.filter(({ vendor }) => vendors.includes(vendor)),
    ];
    const groups = sources.map((group) => ({ ...group, models: modelsOf(group) }));
    const model = groups[0]?.models[0]?.name;
    return {
      groups,
      default_choice: model ? { harness, model, credential_source: source } : undefined,
      unavailable_subscriptions: this.sources
        .filter((own) => own.source === "user_subscription" && !vendors.includes(own.vendor))
        .map(({ source_ref, provider, label }) => ({ source_ref, provider, label })),
    };
  }

  /** The model that a request names, and the fields of a session that runs with it. What it leaves open is the default. */
  requested(harness: string, params: Params) {
    const source = optionalText(params, "credential_source");
    const ref =
      optionalText(params, "subscription_account_id") ?? optionalText(params, "byok_key_id");
    const group = this.choices(harness).groups.find(
      (one) => (!source || one.source === source) && (!ref || one.source_ref === ref),
    );
    if (!group) throw new ServiceError("INVALID_ARGUMENT", { field: "credential_source" });

    const name = optionalText(params, "model");
    const model = group.models.find((one) => !name || one.name === name);
    if (!model) throw new ServiceError("INVALID_ARGUMENT", { field: "model" });
    if (!model.choice_available) throw new ServiceError("PLAN_REQUIRED");

    const effort = optionalText(params, "reasoning_effort");
    const fields = {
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

function modelsOf({ source, vendor }: ModelSource) {
  return (OFFERED_MODELS[vendor] ?? []).map(({ beyondPlan, ...model }) => {
    const barred = beyondPlan === true && source === "managed_quota_key";
    const cause = barred ? { choice_unavailable_cause: "plan_required" } : {};
    return { ...model, vendor, choice_available: !barred, ...cause };
  });
}
