import { renderWithService } from "@testing/renderWithService";
import { act } from "react";
import { expect, onTestFinished, test, vi } from "vitest";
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
