import { renderWithService } from "@testing/renderWithService";
import { expect, onTestFinished, test, vi } from "vitest";
import { usePlanGateEnv } from "./usePlanGateEnv";

function Held() {
  const session = { session_id: "ses_held", state: "idle", harness: "claude_code", gate: {} };
  return usePlanGateEnv("ses_held", session, { state: "none" }, false).canSwitch && "switch";
}

test("a held message may go to the user’s own device as soon as that is awake", async () => {
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval"] });
  onTestFinished(() => void vi.useRealTimers());
  const laptop = { machine_id: "mch_laptop", status: "offline" };
  const { host, settle, service, calls } = await renderWithService(<Held />, {
    scenario: "busy",
    userId: "usr_ines",
    prepare: ({ service }) => service.machines.of("usr_ines").change(laptop),
  });
  expect(host.textContent).toBe("");
  service.machines.of("usr_ines").change({ ...laptop, status: "online" });
  const wait = () => settle(() => vi.advanceTimersByTime(15_000));
  await wait();
  expect(host.textContent).toBe("switch");
  const asked = calls().length;
  await wait();
  expect(calls()).toHaveLength(asked);
});
