/*
 * Checks how a session's state turns into words, a list status and a notice. It also covers how a
 * listed task takes over the live state, and when a title counts as pending. Most cases start from
 * a bare session with just an id and a state, and add the fields that matter.
 */
import { expect, test } from "vitest";
import type { Session } from "@/core/contract/session";
import { describeSessionMsg, isTitlePending } from "./sessionState";
import { sessionHoldNotice, taskStatusLabelMsg, taskStatusOf, withLiveState } from "./taskStatus";

const session = (state: string, more: Partial<Session> = {}): Session => ({
  session_id: "s",
  state,
  ...more,
});
/**
 * Shared by the list cases and the live state test, which spread it into new objects instead of
 * changing it.
 */
const offline = session("paused", { pause_reason: "helper_offline" });

test.each([
  [session("suspended", { suspend_reason: "toString" }), "Suspended"],
  [session("suspended", { suspend_reason: "lost" }), "Suspended (Lost unexpectedly)"],
  [session("running", { suspend_reason: "lost" }), "Running"],
  [session("busy"), "Unknown status"],
])("describes %j", (given, en) => {
  // "toString" exists on every plain object, so the bare "Suspended" shows that inherited names
  // are not taken for reasons. A suspend reason left on a running session is not mentioned.
  expect(describeSessionMsg(given).en).toBe(en);
});

test.each([
  [session("idle", { background_subagents: 2 }), "run", "Running in background"],
  [session("idle", { background_subagents: 0 }), "done", "Done"],
  [session("starting"), "run", "Running"],
  [session("waiting"), "wait", "Needs approval"],
  [
    session("paused", { pause_reason: "quota_exhausted" }),
    "wait",
    "Paused (Model usage limit reached)",
  ],
  [
    offline,
    "wait",
    "Paused (The device running this task disconnected. It continues automatically when it reconnects)",
  ],
  [
    { ...offline, auto_resume_on_reconnect: false },
    "wait",
    "Paused (The device running this task disconnected. Send a message to continue after it reconnects)",
  ],
  [session("deleted"), "gone", "Deleted"],
  [session("busy"), "gone", "Unknown status"],
])("lists %j as %s", (given, status, en) => {
  // An idle session still counts as running while it has subagents in the background; with 0 of
  // them it is done. A state that isn't known is listed as gone.
  expect(taskStatusOf(given)).toBe(status);
  expect(taskStatusLabelMsg(given).en).toBe(en);
});

test("a task takes over the live state only when it differs", () => {
  const task = { ...offline, title: "T" };
  // The titles differ, yet the same object must come back: a new title alone is no reason for a
  // new task.
  expect(withLiveState(task, { ...offline, title: "new" })).toBe(task);
  expect(withLiveState(task, undefined)).toBe(task);
  const live = withLiveState(task, session("running"));
  // The old pause reason has to be cleared along with the state, while the title stays the task's
  // own.
  expect(live).toMatchObject({ state: "running", title: "T", pause_reason: undefined });
});

test("a held session is explained only when nothing in it can be answered", () => {
  // The second argument counts what can be answered: with 1 the waiting session needs no notice,
  // with 0 it gets one.
  expect(sessionHoldNotice(session("waiting"), 1)).toBeUndefined();
  expect(sessionHoldNotice(session("idle"), 0)).toBeUndefined();
  expect(sessionHoldNotice(session("waiting"), 0)?.kind).toBe("waiting");
  expect(sessionHoldNotice(session("paused"), 0)?.msg.en).toBe("Task paused");
  expect(sessionHoldNotice(session("paused", { pause_reason: "account_banned" }), 0)?.msg.en).toBe(
    "Task paused: Account suspended",
  );
});

test("a title is pending only while there is none", () => {
  // A title of blanks alone counts as none.
  expect(isTitlePending(session("idle", { title_pending: true, title: "  " }))).toBe(true);
  expect(isTitlePending(session("idle", { title_pending: true, title: "Fix login" }))).toBe(false);
  expect(isTitlePending(undefined)).toBe(false);
});
