import type { ByokConfig } from "@/core/contract/account";
import type { ParamsOf } from "@/core/contract/calls";
import { flag, type Sent } from "../params";
import { withModels } from "./apiKeys";
import { PLAN_MODELS } from "./offeredModels";

export const PLAN_KEY_ID = "key_plus";

const AS_IT_COMES: ByokConfig = {
  byok_id: PLAN_KEY_ID,
  credential_ref: "cred_plus",
  label: "Plus",
  managed_by: "system",
  availability: "included",
  models: PLAN_MODELS,
  models_customized: false,
  models_fallback: false,
};

/** The key that comes with the plan. The user chooses which of the plan's models it offers. */
export class PlanKey {
  record = AS_IT_COMES;

  update(params: Partial<Sent<ParamsOf<"account.UpdateByok">>>): ByokConfig {
    const reset = flag(params, "reset_models");
    const before = reset ? { ...this.record, ...listOf(AS_IT_COMES) } : this.record;
    const changed = withModels(before, params);
    const customized = !reset && params.models !== undefined;
    this.record = customized
      ? { ...changed, models_customized: true, models_fallback: false }
      : changed;
    return this.record;
  }

  /** The plan has changed, and with it the models: the user's choice of them no longer holds. */
  fallBack(): void {
    this.record = {
      ...this.record,
      models: PLAN_MODELS,
      models_customized: true,
      models_fallback: true,
    };
  }
}

const listOf = ({ models, models_customized, models_fallback }: ByokConfig) => ({
  models,
  models_customized,
  models_fallback,
});
