import { createDevice, startApp } from "@testing/testApp";
import { expect, test } from "vitest";
import { createStore } from "zustand/vanilla";
import type { ApprovalAnswerState } from "./approvalAnswer";
import { sendAnswer } from "./sendAnswer";

test("an answer that failed for want of time isn’t sent once more behind the user’s back", async () => {
  const { service, services, clock, signIn } = await startApp(createDevice({ scenario: "busy" }));
  await signIn("usr_mara");
  const session = service.sessions.get("usr_mara", "ses_newsletter");
  const asked = session.log.after(0).findLast(({ type }) => type === "approval");
  const progress = createStore<ApprovalAnswerState>(() => ({ status: "idle" }));
  const target = {
    sessionId: "ses_newsletter",
    approvalId: `${asked?.payload.approval_id}`,
    progress,
  };

  service.trouble.call({ operation: "session.AnswerApproval", hold: true, cut: true });
  void sendAnswer(services, target, { decision: "allow" });
  await clock.advance(15_000);
  expect(progress.getState().status).toBe("failed");
  service.trouble.release();
  await clock.advance(10_000);
  expect(session.state).toBe("waiting");

  await sendAnswer(services, target, { decision: "deny" });
  expect(progress.getState()).toEqual({ status: "done", decision: "deny" });
});
