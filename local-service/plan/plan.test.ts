import { startLocalService } from "@testing/localService";
import { expect, test } from "vitest";
import { planTroubles } from "./planTroubles";

const MARA = "usr_mara";

test("the cloud computer comes with the end of the setup, and goes with the plan", async () => {
  const { service, clock } = startLocalService({ scenario: "busy" });
  const provoke = (name: string, wanted: object) => planTroubles[name]?.(service, wanted as never);
  const standing = () => ({
    state: service.plan.of(MARA).detail.plus?.state,
    cloud: service.machines.of(MARA).all.some(({ kind }) => kind === "cloud_vm"),
  });

  provoke("planSetup", { readyAfterMs: 1000 });
  expect(standing()).toEqual({ state: "pending", cloud: false });
  await clock.advance(1000);
  expect(standing()).toEqual({ state: "active", cloud: true });

  provoke("planEnd", { afterMs: 1000 });
  expect(standing()).toEqual({ state: "canceled_pending", cloud: true });
  await clock.advance(1000);
  expect(standing()).toEqual({ state: "expired", cloud: false });

  provoke("planSetup", { failed: "No room" });
  await clock.advance(60_000);
  expect(standing()).toEqual({ state: "pending", cloud: false });
  expect(service.plan.of(MARA).detail.subscription?.provision_failed_reason).toBe("No room");
});
