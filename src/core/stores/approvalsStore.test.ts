/*
 * Feeds made-up logs to `applyApprovalEvents` and checks which approvals stay open. Each log is
 * applied in one call, then event by event to a second store, then whole again on top of that,
 * since all three ways must agree. Counting the store's notifications shows that calls without
 * effect write nothing.
 */
import { expect, test } from "vitest";
import type { SessionEvent } from "../contract/session";
import {
  applyApprovalEvents,
  clearApprovals,
  createApprovalsStore,
  selectPendingApprovalIds,
  setApprovalAnswering,
} from "./approvalsStore";

const event = (seq: number, type: string, payload: Record<string, unknown>): SessionEvent => ({
  session_id: "s",
  seq,
  type,
  payload,
  created_at: `at ${seq}`,
});
const ask = (seq: number, id: string, parent?: string) =>
  event(seq, "approval", { approval_id: id, parent_tool_use_id: parent });
const status = (seq: number, name: string, more = {}) =>
  event(seq, "status", { status: name, ...more });

function setUp() {
  const store = createApprovalsStore();
  let writes = 0;
  store.subscribe(() => {
    writes += 1;
  });
  return {
    store,
    apply: (...events: SessionEvent[]) => applyApprovalEvents(store, "s", events),
    open: () => selectPendingApprovalIds("s")(store.getState()),
    writes: () => writes,
  };
}

/**
 * Two of the four name a subagent's tool call, t1 and t2, so one log shows which kinds of approval
 * each status ends.
 */
const asked = [ask(1, "main"), ask(2, "blank", ""), ask(3, "sub1", "t1"), ask(4, "sub2", "t2")];

test.each([
  { end: status(9, "turn_completed"), open: ["sub1", "sub2", "later"] },
  { end: status(9, "turn_stopped"), open: ["later"] },
  { end: status(9, "run_interrupted"), open: ["later"] },
  { end: status(9, "run_failed"), open: ["later"] },
  {
    end: status(9, "subagents_settled", { subagent_ids: ["t1"] }),
    open: ["main", "blank", "sub2", "later"],
  },
  {
    end: status(9, "subagents_settled", { subagent_ids: [] }),
    open: ["main", "blank", "sub1", "sub2", "later"],
  },
  {
    end: status(9, "approval_resolved", { approval_id: "blank" }),
    open: ["main", "sub1", "sub2", "later"],
  },
])("$end.payload.status leaves $open, in one call and event by event", ({ end, open }) => {
  // "later" is asked at 10, after the end at 9, and so stays open in every case.
  const log = [...asked, end, ask(10, "later")];
  const whole = setUp();
  whole.apply(...log);
  expect(whole.open()).toEqual(open);
  expect(Object.keys(whole.store.getState().byId).sort()).toEqual([...open].sort());

  const single = setUp();
  for (const one of log) single.apply(one);
  expect(single.open()).toEqual(open);
  const writes = single.writes();
  // The replay asks all four again while "later" is already open. The status at 9 must close the
  // old ones once more yet spare "later", whose seq is higher; the ids then match those held, and
  // nothing is written.
  single.apply(...log);
  expect(single.open()).toEqual(open);
  expect(single.writes()).toBe(writes);
});

test("an approval that is resolved within the same call writes nothing", () => {
  const { apply, writes, open, store } = setUp();
  apply(ask(1, "a"), status(2, "approval_resolved", { approval_id: "a" }));
  expect(writes()).toBe(0);

  apply(ask(3, "b"));
  // Neither call counts: an approval without the flag is already not answering, and "gone" isn't
  // open. The one write is that of b.
  setApprovalAnswering(store, "b", false);
  setApprovalAnswering(store, "gone", true);
  expect(writes()).toBe(1);
  setApprovalAnswering(store, "b", true);
  // Asking again for an open id changes nothing, so the first seq, its time and the flag stay.
  apply(ask(4, "b"));
  expect(store.getState().byId.b).toMatchObject({ seq: 3, requestedAt: "at 3", answering: true });

  clearApprovals(store, "s");
  clearApprovals(store, "s");
  expect(open()).toEqual([]);
  expect(store.getState()).toEqual({ byId: {}, pendingBySession: {} });
  // One write each for asking b, for its flag and for the first clearing; the second clearing
  // finds no key.
  expect(writes()).toBe(3);
});
