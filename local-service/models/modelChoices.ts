/*
 * Works out which groups of models a harness can use from a user's holdings, and turns a request's
 * optional parameters into the fields of a session. requestedModel picks from what modelChoices
 * returns, so a request is held to the same groups that are listed. Neither keeps state. Order
 * carries meaning: the service's groups precede the user's own, and the first entry is the
 * default.
 */
import type { Holdings, ModelSource } from "../accounts/holdings";
import { optionalText, type Params } from "../params";
import { ServiceError } from "../serviceError";
import { HARNESS_VENDORS, OFFERED_MODELS } from "./offeredModels";

/** What a harness can run with for this user: through the plan or a key of the service's, then through their own sources. */
export function modelChoices({ plus, modelSources }: Holdings, harness: string) {
  const vendors = HARNESS_VENDORS.get(harness) ?? [];
  const source = plus === "none" ? "gateway_issued" : "managed_quota_key";
  const sources: ModelSource[] = [
    ...vendors.map((vendor) => ({ source, vendor, is_default_source: true })),
    ...modelSources.filter(({ vendor }) => vendors.includes(vendor)),
  ];
  const groups = sources.map((group) => ({ ...group, models: modelsOf(group) }));
  // Looks at the first group only. If that one has no models there is no default, even when a
  // later group has some.
  const model = groups[0]?.models[0]?.name;
  return {
    groups,
    default_choice: model ? { harness, model, credential_source: source } : undefined,
    unavailable_subscriptions: modelSources
      .filter((own) => own.source === "user_subscription" && !vendors.includes(own.vendor))
      .map(({ source_ref, provider, label }) => ({ source_ref, provider, label })),
  };
}

function modelsOf({ source, vendor }: ModelSource) {
  return (OFFERED_MODELS[vendor] ?? []).map(({ beyondPlan, ...model }) => {
    // Only the plan's quota bars a model. Without a plan the source is "gateway_issued", and the
    // same model stays available.
    const barred = beyondPlan === true && source === "managed_quota_key";
    const cause = barred ? { choice_unavailable_cause: "plan_required" } : {};
    return { ...model, vendor, choice_available: !barred, ...cause };
  });
}

/** The model that a request names, and the fields of a session that runs with it. What it leaves open is the default. */
export function requestedModel(holdings: Holdings, harness: string, params: Params) {
  const source = optionalText(params, "credential_source");
  const ref =
    optionalText(params, "subscription_account_id") ?? optionalText(params, "byok_key_id");
  // An open source or ref matches every group, so with neither the first group wins. The model is
  // then sought in that one group alone.
  const group = modelChoices(holdings, harness).groups.find(
    (one) => (!source || one.source === source) && (!ref || one.source_ref === ref),
  );
  if (!group) throw new ServiceError("INVALID_ARGUMENT", { field: "credential_source" });

  const name = optionalText(params, "model");
  const model = group.models.find((one) => !name || one.name === name);
  if (!model) throw new ServiceError("INVALID_ARGUMENT", { field: "model" });
  if (!model.choice_available) throw new ServiceError("PLAN_REQUIRED");

  // An effort that the model doesn't list is no error: the model's default takes its place.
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
