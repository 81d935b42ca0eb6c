import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { expect, it } from "vitest";
import { createApiClient } from "./apiClient";
import { type PlanRequired, withPlanGate } from "./planRequired";

it("tells of each call that lacks a plan and of no other, and the call fails all the same", async () => {
  const { runtime, auth, service } = startLocalService({ scenario: "busy" });
  const told: PlanRequired[] = [];
  const api = withPlanGate(createApiClient({ runtime, auth, baseUrl: LOCAL_BASE_URL }), (info) => {
    told.push(info);
    throw new Error("The listener’s own fault");
  });
  const pin = () => api.call("session.Pin", { session_id: "ses_tides" });

  const details = { reason: "expired", plan_id: "plan_plus", other: 1 };
  service.trouble.call({ operation: "session.Pin", code: "PLAN_REQUIRED", details });
  await expect(pin()).rejects.toMatchObject({ code: "PLAN_REQUIRED" });
  service.trouble.call({ operation: "session.Pin", code: "CONFLICT", details });
  await expect(pin()).rejects.toMatchObject({ code: "CONFLICT" });
  await pin();
  expect(told).toEqual([{ op: "session.Pin", reason: "expired", planId: "plan_plus" }]);
});
