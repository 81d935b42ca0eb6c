/*
 * Drives `commitStreaming` and `pruneStreaming` with stored and ephemeral events and checks the
 * live text that the streaming store then shows. Store and tracker last for a whole test, because
 * the tracker carries over from call to call which texts are done or were cut off. Counted
 * notifications show which calls must not write.
 */
import { expect, test } from "vitest";
import type { SessionEvent } from "../contract/session";
import {
  commitStreaming,
  createStreamingTracker,
  type EphemeralEvent,
  pruneStreaming,
} from "./commitStreaming";
import { createStreamingStore } from "./streamingStore";

const stored = (seq: number, type: string, payload: Record<string, unknown>): SessionEvent => ({
  session_id: "s",
  seq,
  type,
  payload,
  created_at: "",
});
/**
 * `more` is spread last and can override the defaults: `delta: false` makes the text a full one
 * instead of a piece, and `message_id: undefined` leaves the message nameless.
 */
const answer = (text: string, more = {}): EphemeralEvent => ({
  type: "message",
  payload: { role: "assistant", message_id: "m", text, delta: true, ...more },
});
const thinking = (more: object): EphemeralEvent => ({
  type: "thinking",
  payload: { message_id: "t", delta: true, ...more },
});

function setUp() {
  const store = createStreamingStore();
  const tracker = createStreamingTracker();
  let writes = 0;
  store.subscribe(() => {
    writes += 1;
  });
  // Time stands at 5 unless a test passes another, which is where `startedAt: 5` comes from
  // further down.
  const commit = (persistent: SessionEvent[], ephemeral: EphemeralEvent[] = [], now = 5) =>
    commitStreaming(store, "s", tracker, persistent, ephemeral, now);
  return {
    store,
    tracker,
    commit,
    live: (...ephemeral: EphemeralEvent[]) => commit([], ephemeral),
    entry: () => store.getState().bySession.s,
    writes: () => writes,
  };
}

test("an answer grows until its message is in the log, and never comes back", () => {
  const { commit, live, entry, writes } = setUp();
  live(answer("Hel"), answer("lo", { parent_tool_use_id: "p" }));
  expect(entry()).toMatchObject({
    answers: { m: { messageId: "m", text: "Hello", parent: "p" } },
    order: ["m"],
  });
  // A full text equal to the one held and an empty piece change nothing. The count stays at the 1
  // of the first call, whose two pieces were written together.
  live(answer("Hello", { delta: false }), answer("", {}));
  expect(writes()).toBe(1);
  // A full text replaces "Hello" instead of adding to it, and the parent learned from an earlier
  // piece stays.
  live(answer("Hi", { delta: false }));
  expect(entry()?.answers.m).toMatchObject({ text: "Hi", parent: "p" });

  // The stored message wins over a piece in the same call, and its id stays barred in later calls.
  commit([stored(9, "message", { role: "assistant", message_id: "m" })], [answer("late")]);
  expect(entry()).toBeUndefined();
  live(answer("later"));
  expect(entry()).toBeUndefined();
});

test("only a piece shows that others before it are missing, and only once", () => {
  const { tracker, live, entry } = setUp();
  const breakOff = () => {
    // Marks each text now on show as cut off, the answer and the thinking alike.
    tracker.cut = new Set(entry()?.order);
  };
  live(answer("Run"), thinking({ text: "Hm" }));
  breakOff();
  // The first piece after the break brings " … " with it and the second joins on directly: "Run",
  // " … ", "then", " push". The answer n wasn't on show at the break and starts without a mark.
  live(
    answer("then"),
    answer(" push"),
    thinking({ text: "so" }),
    answer("New", { message_id: "n" }),
  );
  expect(entry()).toMatchObject({
    answers: { m: { text: "Run … then push" }, n: { text: "New" } },
    thinking: { t: { text: "Hm … so" } },
  });
  breakOff();
  // The full text makes up for whatever was missed, so the next piece follows without a mark:
  // "New" and "s" give "News".
  live(answer("New", { message_id: "n", delta: false }), answer("s", { message_id: "n" }));
  expect(entry()?.answers.n?.text).toBe("News");
});

test("a message without id is told by its turn, and the next one of that turn shows again", () => {
  const { commit, live, entry } = setUp();
  // Without an id the key comes from turn and role, here `turn-3-assistant`; if the turn is
  // missing too, it counts as 0.
  const nameless = { message_id: undefined, turn: 3 };
  live(answer("one", nameless), answer("none", { message_id: undefined }));
  expect(entry()?.order).toEqual(["turn-3-assistant", "turn-0-assistant"]);
  commit([stored(9, "message", { role: "assistant", turn: 3 })]);
  expect(entry()?.order).toEqual(["turn-0-assistant"]);
  // A turn can hold several nameless messages, so this key isn't barred once one of them is
  // stored, unlike a real id.
  live(answer("two", nameless));
  expect(entry()?.answers["turn-3-assistant"]?.text).toBe("two");
});

test("thinking that ended keeps its text and its start", () => {
  const { commit, live, entry, writes } = setUp();
  live(thinking({ text: "Hm", summary_only: true }));
  // The text and the time 99 that come with the end must not replace "Hm" and the start at 5.
  commit([], [thinking({ ended: true, duration_ms: 800, text: "other" })], 99);
  const ended = { text: "Hm", startedAt: 5, ended: true, durationMs: 800, summaryOnly: true };
  expect(entry()?.thinking.t).toMatchObject(ended);
  // Neither the same duration again nor an end without one is news, so the count stays at 2.
  live(thinking({ ended: true, duration_ms: 800 }), thinking({ ended: true }));
  expect(writes()).toBe(2);
  // A changed duration is taken over, and a piece that comes after the end is still appended while
  // the thinking stays ended.
  live(thinking({ ended: true, duration_ms: 900 }), thinking({ text: "…" }));
  expect(entry()?.thinking.t).toMatchObject({ ...ended, text: "Hm…", durationMs: 900 });
  commit([stored(9, "thinking", { message_id: "t" })], [thinking({ text: "late" })]);
  expect(entry()).toBeUndefined();
});

test("the end of a turn drops all live text; what follows belongs to the turn then current", () => {
  const { commit, live, entry } = setUp();
  // The turn's id is the seq of its `turn_started` event, as a string.
  commit([stored(4, "status", { status: "turn_started" })], [answer("old")]);
  expect(entry()?.turnId).toBe("4");
  live(thinking({ text: "old" }));
  // One call ends turn 4 and starts turn 6. The old answer and thinking must both be gone, and the
  // new piece must land under "6" and not be dropped along with them.
  commit(
    [
      stored(5, "status", { status: "turn_completed" }),
      stored(6, "status", { status: "turn_started" }),
    ],
    [answer("new", { message_id: "n" })],
  );
  expect(entry()).toEqual({
    turnId: "6",
    answers: { n: { messageId: "n", text: "new" } },
    thinking: {},
    order: ["n"],
  });
});

test("an answer and a thinking under one key stand in the order once, until both are gone", () => {
  const { commit, live, entry } = setUp();
  live(answer("a", { message_id: "t" }), thinking({ text: "b" }));
  expect(entry()?.order).toEqual(["t"]);
  // Storing the answer empties `answers`, but the thinking under the same key still needs its
  // place in the order.
  commit([stored(9, "message", { role: "assistant", message_id: "t" })]);
  expect(entry()).toMatchObject({ answers: {}, order: ["t"] });
});

test("the queue is replaced by each report and outlives the turn", () => {
  const { store, commit, live, writes } = setUp();
  const report = {
    type: "status",
    payload: { status: "queue_changed", queue: { items: [{ clientMsgId: "c1" }] } },
  };
  live(report);
  // The same report again is written again, hence 2 writes.
  live(report);
  expect(writes()).toBe(2);
  // Reports without a queue or even a payload leave the held queue alone, and so does the end of
  // the turn.
  live({ type: "status", payload: { status: "queue_changed" } }, { type: "status" });
  commit([stored(5, "status", { status: "turn_stopped" })]);
  expect(writes()).toBe(2);
  expect(store.getState().queueBySession.s).toEqual({ items: [{ clientMsgId: "c1" }] });
});

test("pruning drops what is done and answers of other turns", () => {
  const { store, tracker, live, entry, writes } = setUp();
  const nameless = (turn: number) => answer("x", { message_id: undefined, turn });
  live(nameless(3), nameless(4), answer("y"), thinking({ text: "z" }));
  // With nothing done and no turn given, there is nothing to prune and no write.
  pruneStreaming(store, "s", tracker);
  expect(writes()).toBe(1);
  tracker.doneThinking.add("t");
  // The thinking goes because it is done, and the nameless answer of turn 3 because the turn is
  // now 4. The answer m has an id and stays until it is marked done itself.
  pruneStreaming(store, "s", tracker, 4);
  expect(entry()?.order).toEqual(["turn-4-assistant", "m"]);
  tracker.doneAnswers.add("m");
  pruneStreaming(store, "s", tracker, 5);
  // Once the last text is gone, the session's whole entry goes too, instead of staying behind
  // empty.
  expect(entry()).toBeUndefined();
});

// Items that aren't a list are left out altogether. In a list, null and 7 are dropped, while the
// record loses just its unreadable `clientMsgId` and keeps its text.
test.each([
  [7, {}],
  [[null, 7, { clientMsgId: { toString: 1 }, text: "next" }], { items: [{ text: "next" }] }],
])("of a queue whose items are %j only what can be read is kept", (items, kept) => {
  const store = createStreamingStore();
  const report = { type: "status", payload: { status: "queue_changed", queue: { items } } };
  commitStreaming(store, "s", createStreamingTracker(), [], [report], 0);
  expect(store.getState().queueBySession.s).toEqual(kept);
});
