/*
 * Follows a plan through setup, failure, change and end, and checks that the parts of the service
 * agree about it. The tests call the API as a client would, move the service's clock by hand, and
 * cause trouble through `planTroubles`. One user starts with a running plan, the other with a
 * setup that doesn't begin until somebody asks for the subscription. Hence several tests call
 * `standing` just to set it going.
 */
import { startLocalService } from "@testing/localService";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import { planTroubles } from "./planTroubles";

const MARA = "usr_mara";
const LEILA = "usr_leila";

function start(userId: string) {
  // At pace 1 the durations in the plan hold unscaled: 45 seconds for a setup, 8 for applying
  // admin access.
  const started = startLocalService({ scenario: "busy", userId, pace: 1 });
  const { service, runtime, auth } = started;
  const api = createApiClient({ runtime, auth, baseUrl: "http://local.test" });
  const workspace_id = service.accounts.find(userId)?.workspace_id ?? "";
  const computer = () => api.call("lifecycle.GetEnvironment", { workspace_id });
  const switchAdmin = (vm_admin_enabled: boolean) =>
    api.call("workspace.UpdateSettings", { workspace_id, settings: { vm_admin_enabled } });
  /** What the different parts of the service say of the plan. */
  const standing = async () => ({
    plan: (await api.call("billing.GetSubscription", {})).plus?.state,
    quota: (await api.call("modelquota.GetManagedQuota")).status,
    key:
      (await api.call("account.GetModelConfig")).byoks?.some(({ managed_by }) => managed_by) ===
      true,
    cloud:
      (await api.call("machine.ListMachines", {})).machines?.some(
        ({ kind }) => kind === "cloud_vm",
      ) === true,
  });
  // The cast is there because `wanted` is unknown here and the troubles take different values. A
  // name that isn't among them is skipped without an error.
  const provoke = (name: string, wanted: unknown) => planTroubles[name]?.(service, wanted as never);
  return { ...started, api, computer, switchAdmin, standing, provoke };
}

test("a setup waits for its user, and then brings the computer step by step", async () => {
  const { clock, computer, standing } = start(LEILA);
  // Longer than a whole setup, yet the plan is still pending below, since nobody has asked for it.
  // The first `standing` then starts the setup.
  await clock.advance(60_000);
  const waiting = { plan: "pending", quota: "provisioning", key: true, cloud: false };
  expect(await standing()).toEqual(waiting);
  // A set keeps one copy of each state in the order of first appearance, so 45 readings shrink to
  // the four steps. The computer already reads as running, at first without an address, while the
  // plan is still pending.
  const steps = new Set<string>();
  for (let second = 0; second < 45; second += 1) {
    const { state, provision_phase = "", egress_ip = "" } = await computer();
    steps.add(`${state} ${provision_phase}${egress_ip}`);
    await clock.advance(1000);
  }
  expect([...steps]).toEqual([
    "provisioning creating_instance",
    "provisioning initializing",
    "running ",
    "running 203.0.113.24",
  ]);
  expect(await standing()).toEqual({ plan: "active", quota: "active", key: true, cloud: true });
  expect(await computer()).toMatchObject({ state: "running", vm_admin_state: "on" });
});

test("a setup that failed goes on once the reason is gone; without a plan there is nothing", async () => {
  const { clock, api, computer, standing, provoke } = start(LEILA);
  await standing();
  provoke("setupFails", "No room in Frankfurt");
  // Time alone doesn't help: asking again won't restart a setup as long as a reason for its
  // failure stands.
  await clock.advance(60_000);
  const { subscription, plus } = await api.call("billing.GetSubscription", {});
  expect([plus?.state, subscription?.provision_failed_reason]).toEqual([
    "pending",
    "No room in Frankfurt",
  ]);
  // This state isn't stored: the plan derives it from being pending with a reason for failure.
  expect((await computer()).state).toBe("failed");
  provoke("setupFails", null);
  await clock.advance(45_000);
  expect((await standing()).plan).toBe("active");

  provoke("planEnd", { afterMs: 1000 });
  // A cancelled plan still counts as paid until its end, so the cloud computer stays. Once it has
  // expired, quota, key and computer go together.
  expect(await standing()).toMatchObject({ plan: "canceled_pending", cloud: true });
  await clock.advance(1000);
  const over = { plan: "expired", quota: "no_plan", key: false, cloud: false };
  expect(await standing()).toEqual(over);
});

test("a plan that is changed in the middle of its setup stays as it was changed", async () => {
  const { clock, computer, standing, provoke } = start(LEILA);
  await standing();
  // Leaving the pending state ends the setup at once, which is why the computer is running with
  // its address before any time has passed.
  provoke("plus", "past_due");
  expect(await computer()).toMatchObject({ state: "running", egress_ip: "203.0.113.24" });
  // More than the 45 seconds of a setup: one that had been left running would have made the plan
  // active by now.
  await clock.advance(60_000);
  expect((await standing()).plan).toBe("past_due");
});

test("what is written during a setup waits, and is worked on in order when the plan runs", async () => {
  const { clock, service, api, standing } = start(LEILA);
  await standing();
  const { session_id } = await api.call("session.CreateSession", {});
  for (const text of ["Sort the photos", "Count the plates"]) {
    const sent = { session_id, text, clientMsgId: text };
    expect(await api.call("session.SendMessage", sent)).toMatchObject({
      delivery_state: "awaiting_plan",
    });
  }
  const { log } = service.sessions.get(LEILA, session_id);
  // Boils the log down to words: "user" for a user's message, otherwise the state of the plan's
  // gate, otherwise the status. Entries with none of these vanish, because `flatMap` drops an
  // empty list.
  const happened = () =>
    log.after(0).flatMap(({ type, payload: { role, status, plan_gate } }) => {
      const gate = plan_gate as { state: string } | undefined;
      return type === "message" && role === "user" ? "user" : (gate?.state ?? status ?? []);
    });
  const held = ["user", "open", "user", "open"];
  expect(happened()).toEqual(held);
  // Long enough for the rest of the setup and for both turns after it.
  await clock.advance(300_000);
  const turn = ["turn_started", "turn_completed"];
  // The gate is cleared once for both messages, and the second turn starts only after the first
  // has completed.
  expect(happened()).toEqual([...held, "cleared", ...turn, ...turn]);
  expect(service.sessions.get(LEILA, session_id).record).toMatchObject({
    title: "Sort the photos",
    gate: undefined,
  });
});

test("the computer reports each change of admin access, of several the last", async () => {
  const { clock, computer, switchAdmin, provoke } = start(MARA);
  const reports: unknown[] = [];
  const report = async () => {
    const { vm_admin_state, vm_admin_reported_at } = await computer();
    reports.push(vm_admin_state);
    return vm_admin_reported_at;
  };
  const first = await report();
  await switchAdmin(false);
  await clock.advance(5000);
  await switchAdmin(true);
  await clock.advance(5000);
  // The second switch came at 5 seconds and restarted the wait, so the report is due at 13. At 10
  // there is nothing new; at 15 there is.
  expect(await report()).toBe(first);
  await clock.advance(5000);
  const second = await report();
  // The state was "on" before and is "on" again, so only the time of the report shows that there
  // was one.
  expect(second).not.toBe(first);

  provoke("nextApplyFails", true);
  await switchAdmin(false);
  await clock.advance(8000);
  await report();
  // The failure was meant for one change only, so the same switch now succeeds and "off" is
  // reported.
  await switchAdmin(false);
  await clock.advance(8000);
  await report();
  expect(reports).toEqual(["on", "on", "on", "failed", "off"]);
});
