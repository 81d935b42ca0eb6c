import { createDevice, startApp } from "@testing/testApp";
import { expect, test } from "vitest";
import { createStore } from "zustand/vanilla";
import { openSessionSync } from "@/timeline/sync/openSessionSync";
import type { ApprovalAnswerState } from "./approvalAnswer";
import { sendAnswer } from "./sendAnswer";

/** A session is open whose agent waits for an answer. */
async function openWaiting() {
  const { service, services, clock, signIn } = await startApp(createDevice({ scenario: "busy" }));
  await signIn("usr_mara");
  const session = service.sessions.get("usr_mara", "ses_newsletter");
  const asked = session.log.after(0).findLast(({ type }) => type === "approval");
  const approvalId = `${asked?.payload.approval_id}`;
  const { realtime: client, runtime, stores } = services;
  openSessionSync({ client, stores, scheduler: runtime.scheduler }, "ses_newsletter", 0);
  await clock.advance(1000);
  const progress = createStore<ApprovalAnswerState>(() => ({ status: "idle" }));
  const seen: string[] = [];
  progress.subscribe(({ status }) => seen.push(status));
  return {
    service,
    services,
    clock,
    session,
    approvalId,
    progress,
    seen,
    send: (decision: "allow" | "deny") =>
      sendAnswer(services, { sessionId: "ses_newsletter", approvalId, progress }, { decision }),
  };
}

test("an answer that failed for want of time isn’t sent once more behind the user’s back", async () => {
  const { service, clock, session, progress, send } = await openWaiting();
  service.trouble.call({ operation: "session.AnswerApproval", hold: true, cut: true });
  void send("allow");
  await clock.advance(15_000);
  expect(progress.getState().status).toBe("failed");
  service.trouble.release();
  await clock.advance(10_000);
  expect(session.state).toBe("waiting");

  await send("deny");
  expect(progress.getState()).toEqual({ status: "done", decision: "deny" });
});

test.each([
  ["CONFLICT", ["sending", "conflict", "failed", "sending", "done"]],
  ["NOT_FOUND", ["sending", "failed", "sending", "done"]],
] as const)("an answer that was refused with %s can be given again", async (code, steps) => {
  const { service, clock, seen, send } = await openWaiting();
  service.trouble.call({ operation: "session.AnswerApproval", code });
  const first = send("allow");
  await clock.advance(1000);
  await first;
  await send("allow");
  expect(seen).toEqual(steps);
});

test("once somebody else has answered, nothing more is sent", async () => {
  const late = await openWaiting();
  late.service.hub.closeAll(1001);
  late.service.agent.answer("usr_mara", late.approvalId, { decision: "deny" });
  const second = late.send("allow");
  await late.clock.advance(1000);
  await second;
  await late.send("allow");
  expect(late.seen).toEqual(["sending", "conflict"]);
});

test("an answer to a session that was deleted elsewhere, unheard here, makes that known", async () => {
  const { service, services, session, seen, send } = await openWaiting();
  const { sessions } = services.stores;
  sessions.getState().upsertSessions([session.record]);
  service.hub.silence();
  session.change({ state: "deleted" });
  await send("allow");
  expect(seen).toEqual(["sending", "failed"]);
  expect(sessions.getState().byId[session.id]?.state).toBe("deleted");
});
