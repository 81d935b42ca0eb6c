import type { ApiClient } from "./apiClient";
import { type ApiError, detail, isCode } from "./errors";

export type PlanRequired = { op: string; reason?: string; planId?: string };

export function isPlanRequired(
  error: unknown,
): error is ApiError & { readonly code: "PLAN_REQUIRED" } {
  return isCode(error, "PLAN_REQUIRED");
}

export function planRequiredInfo(error: unknown, op = ""): PlanRequired | null {
  if (!isPlanRequired(error)) return null;
  const info: PlanRequired = { op };
  const reason = detail(error.body, "reason");
  const planId = detail(error.body, "plan_id");
  if (reason) info.reason = reason;
  if (planId) info.planId = planId;
  return info;
}

/** Tells `onPlanRequired` of every call that fails for want of a plan; the call fails all the same. */
export function withPlanGate(
  api: ApiClient,
  onPlanRequired: (info: PlanRequired) => void,
): ApiClient {
  return {
    async call(operationId, ...rest) {
      try {
        return await api.call(operationId, ...rest);
      } catch (error) {
        const info = planRequiredInfo(error, operationId);
        try {
          if (info) onPlanRequired(info);
        } catch {
          // The listener's fault must not hide the call's own.
        }
        throw error;
      }
    },
  };
}
