/*
 * Runs the sessions, events, approvals and streaming stores through their public functions and
 * counts writes to see when listeners are called. The first test checks that repeated or empty
 * input causes no write and that order survives updates. The second fills three stores for one
 * session, resets each, and then appends the same event again.
 */
import { expect, test } from "vitest";
import type { Session } from "../contract/session";
import { applyApprovalEvents } from "./approvalsStore";
import { commitStreaming, createStreamingTracker } from "./commitStreaming";
import { createCoreStores } from "./coreStores";
import { appendEvents, sortedEvents } from "./eventsStore";
import { resetStore } from "./resetStore";

const session = (session_id: string): Session => ({ session_id, state: "idle" });

test("sessions keep their place, and listeners hear of real changes only", () => {
  const { sessions } = createCoreStores();
  const { upsertSessions, removeSession } = sessions.getState();
  let writes = 0;
  sessions.subscribe(() => {
    writes += 1;
  });
  const [a, b] = [session("a"), session("b")];
  upsertSessions([a, b]);
  // The same objects again, an empty list and an unknown id all leave the state as it is, so the
  // count stays at 1.
  upsertSessions([a, b]);
  upsertSessions([]);
  removeSession("gone");
  expect(writes).toBe(1);
  upsertSessions([session("a"), session("c"), a]);
  expect(sessions.getState()).toMatchObject({ byId: { a }, ids: ["a", "b", "c"] });
  expect(writes).toBe(2);
  removeSession("b");
  expect(sessions.getState().ids).toEqual(["a", "c"]);
});

test("after a change of user nothing of a session can be read, and its log starts anew", () => {
  const stores = createCoreStores();
  const approval = {
    session_id: "s",
    seq: 1,
    type: "approval",
    payload: { approval_id: "a" },
    created_at: "",
  };
  appendEvents(stores.events, "s", [approval]);
  applyApprovalEvents(stores.approvals, "s", [approval]);
  const partial = { type: "message", payload: { role: "assistant", text: "secret" } };
  const queue = { type: "status", payload: { status: "queue_changed", queue: {} } };
  // One call feeds both halves of the streaming state: the partial goes to `bySession`, the status
  // to `queueBySession`.
  commitStreaming(stores.streaming, "s", createStreamingTracker(), [], [partial, queue], 0);

  resetStore(stores.events);
  resetStore(stores.approvals);
  resetStore(stores.streaming);
  expect(stores.events.getState()).toEqual({ bySession: {} });
  expect(stores.approvals.getState()).toEqual({ byId: {}, pendingBySession: {} });
  expect(stores.streaming.getState()).toEqual({ bySession: {}, queueBySession: {} });
  // `appendEvents` returns only numbers the log lacks, so getting the event back shows that no
  // filled `bySeq` map outlived the reset.
  expect(appendEvents(stores.events, "s", [approval])).toEqual([approval]);
  expect(sortedEvents(stores.events.getState().bySession.s)).toEqual([approval]);
});
