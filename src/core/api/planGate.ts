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
