import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { watchToast } from "@testing/watchToast";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import { inboxTarget, type NoticeTarget, openNoticeTarget, pushTarget } from "./noticeTarget";

const told = watchToast();

test.each<[ref: string, target: NoticeTarget | null, more?: object]>([
  ["ses_abc", { name: "Chat", params: { sessionId: "ses_abc" } }],
  ["session:s1:more", { name: "Chat", params: { sessionId: "s1" } }],
  ["session", null],
  ["project:p1", { name: "Project", params: { projectId: "p1" } }],
  ["project_env:p1", { name: "Project", params: { projectId: "p1" } }],
  ["schedule:t1", { name: "ScheduleEdit", params: { scheduleId: "t1" } }],
  ["schedule:", { name: "Schedules" }],
  ["schedule_run:r1", { name: "Schedules" }],
  ["workspace:w1", { name: "Computer" }, { kind: "desktop_traffic" }],
  ["workspace:w1", null, { kind: "environment_ready" }],
  ["subscription:s1", { name: "PlusManage" }],
  ["subscription", null],
  ["sync_conflict", { name: "Conflict", params: { projectId: "p1" } }, { project_id: "p1" }],
  ["handoff:h1", { name: "Sync" }],
  ["constructor:x", null],
  ["", null],
])("%s leads to %j", (ref, target, more) => {
  expect(inboxTarget({ ref, ...more })).toEqual(target);
});

test("a push that leads nowhere else leads to the inbox", () => {
  expect(pushTarget({ ref: "invoice:i1" })).toEqual({ name: "Notifications" });
  expect(pushTarget({ ref: "ses_1" })).toEqual({ name: "Chat", params: { sessionId: "ses_1" } });
});

test("only a target that the service calls gone stays closed, and one nobody waits for any more", async () => {
  const { runtime, auth, clock, service } = startLocalService({ scenario: "busy" });
  const api = createApiClient({ runtime, auth, baseUrl: LOCAL_BASE_URL });
  const opened: NoticeTarget[] = [];
  const open = async (target: NoticeTarget | null, isWanted = () => true) => {
    if (!target) throw new Error("No target");
    const navigate = (to: NoticeTarget) => void opened.push(to);
    void openNoticeTarget(target, { api, timers: clock.scheduler, navigate, isWanted });
    await clock.settle();
  };

  await open(inboxTarget({ ref: "session:ses_gone" }));
  expect(told()).toBe("This session was deleted");
  await open(inboxTarget({ ref: "project:prj_gone" }));
  expect(told()).toBe("This project was deleted");
  await open(inboxTarget({ ref: "session:ses_fair" }), () => false);
  expect(opened).toEqual([]);

  for (const trouble of [{ cut: true }, { status: 404, page: true }]) {
    service.trouble.call({ operation: "session.GetSession", ...trouble });
    await open(inboxTarget({ ref: "session:ses_fair" }));
  }
  await open({ name: "Schedules" });
  expect(opened.map(({ name }) => name)).toEqual(["Chat", "Chat", "Schedules"]);

  service.trouble.call({ operation: "project.GetProject", hold: true });
  await open(inboxTarget({ ref: "project:prj_cookbook" }));
  await clock.advance(999);
  expect(opened).toHaveLength(3);
  await clock.advance(1);
  expect(opened.at(-1)?.name).toBe("Project");
  expect(clock.pending()).toBe(0);
});
