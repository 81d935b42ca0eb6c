import { renderWithService } from "@testing/renderWithService";
import { leaveAndReturn } from "@testing/showApp";
import { act } from "react";
import { expect, onTestFinished, test, vi } from "vitest";
import { appendEvents } from "@/core/stores/eventsStore";
import { usePlan } from "./usePlan";

const Quota = () => usePlan().quota?.state;

test("a used-up quota is asked for again once it has been reset, each minute at most", async () => {
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval", "Date"] });
  onTestFinished(() => void vi.useRealTimers());
  const resets_at = new Date(Date.now() + 150_000).toISOString();
  const { host, service, settle, calls } = await renderWithService(<Quota />, {
    scenario: "busy",
    prepare({ service }) {
      service.plan.of("usr_mara").quota = { state: "limited", resets_at };
    },
  });
  expect(host.textContent).toBe("limited");
  const asked = () => calls().filter((id) => id === "modelquota.GetManagedQuota").length;
  const minutes = async (count: number) => {
    await act(async () => void vi.advanceTimersByTime(count * 60_000));
    await settle();
    return asked();
  };
  expect([await minutes(2), await minutes(1), await minutes(1)]).toEqual([1, 2, 3]);
  service.plan.of("usr_mara").quota = { state: "ok", resets_at };
  await minutes(1);
  expect([host.textContent, await minutes(3)]).toEqual(["ok", 4]);
});

test("a used-up quota shows once an open chat hears of it, and at a return to the app", async () => {
  const { host, service, services, settle, calls } = await renderWithService(<Quota />, {
    scenario: "busy",
  });
  const plan = service.plan.of("usr_mara");
  const asked = () => calls().filter((id) => id === "modelquota.GetManagedQuota").length;
  const hear = (...seqs: number[]) => {
    const event = { session_id: "ses_tides", created_at: "2026-03-02T08:00:00Z", type: "error" };
    const events = seqs.map((seq) => ({ ...event, seq, payload: { code: "quota_exhausted" } }));
    return settle(() => appendEvents(services.stores.events, event.session_id, events));
  };
  plan.quota = { state: "limited" };
  // The chat opens, with an old error in its history.
  await hear(1, 2);
  expect([host.textContent, asked()]).toEqual(["ok", 1]);
  await hear(3, 4);
  expect([host.textContent, asked()]).toEqual(["limited", 2]);

  plan.quota = { state: "ok" };
  await settle(leaveAndReturn);
  expect(host.textContent).toBe("ok");
});
