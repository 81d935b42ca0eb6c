/*
 * Tests the path from actions to the timeline: convReducer folds the actions into a state, and
 * buildTimeline turns that state into the items that are compared. The reducer is given a fixed
 * NOW, so the starts of turns and thinking can be checked exactly. The cases cover streamed pieces
 * that meet the stored log in different orders, turns begun by sending, restoring, nested
 * subagents and approvals. Late events are also checked to return the very same state object.
 */
import { startLocalService } from "@testing/localService";
import { disorderedLog, eventsOf, sessionLog } from "@testing/sessionLog";
import { describe, expect, it } from "vitest";
import { TimelineDeriver } from "../fold/timelineDeriver";
import { holdPendingApprovals, pendingApprovals, sessionAllowRule } from "./approvals";
import { buildTimeline } from "./buildTimeline";
import type { ConvItem } from "./convItem";
import { convReducer, hasOpenTurn } from "./convReducer";
import { type ConvAction, type ConvState, initialConv } from "./convState";
import { subagentSteps } from "./nestSubagents";

const NOW = Date.UTC(2026, 2, 2, 10);
const reduced = (actions: readonly ConvAction[], state: ConvState = initialConv) =>
  actions.reduce((held, action) => convReducer(held, action, NOW), state);
const persistent = (msg: (typeof log)[number]): ConvAction => ({ type: "persistent", msg });
const partial = (type: string, payload: object): ConvAction => ({
  type: "ephemeral",
  ev: { type, payload },
});
/**
 * One whole turn, with seqs 1 to 5. Tests cut it to choose the moment: after two events the turn
 * has just started, after four the answer is stored but the turn hasn't ended.
 */
const log = eventsOf([
  ["message", { role: "user", text: "Hello", clientMsgId: "c1" }],
  ["status", { status: "turn_started", turn: 1 }],
  ["thinking", { message_id: "th1", text: "Hm" }],
  ["message", { role: "assistant", text: "Hi", message_id: "m1" }],
  ["status", { status: "turn_completed", turn: 1 }],
]);
const send: ConvAction = { type: "send", clientMsgId: "c1", text: "Hello" };

/**
 * Nesting puts items into children, while the deriver's list is flat. Each item is taken out and
 * stripped of its children so that the two can be compared, by key and not by order.
 */
const flat = (items: readonly ConvItem[]): ConvItem[] =>
  items.flatMap(({ children = [], ...item }) => [item as ConvItem, ...flat(children)]);
const byKey = (items: readonly { key: string }[]) =>
  [...items].sort((a, b) => (a.key < b.key ? -1 : 1));

it.each([1, 2, 3])("holds every item of the log, fed event by event (seed %i)", (seed) => {
  for (const events of [sessionLog({ seed, events: 600 }), disorderedLog({ seed, events: 600 })]) {
    const deriver = new TimelineDeriver();
    deriver.append(events);
    const items = flat(buildTimeline(reduced(events.map(persistent))));
    expect(byKey(items)).toEqual(byKey(deriver.items));
  }
});

it("shows the message and the answer of a turn once at every moment", async () => {
  const { clock, service } = startLocalService({ pace: 0.01 });
  const session = service.sessions.add("usr_mara", { session_id: "s1", state: "idle" });
  // The message is in the outbox before the service hears of it. The logged one carries the same
  // clientMsgId and must replace it, or it would show twice.
  let state = reduced([{ ...send, text: "write a letter" }]);
  const seen = new Set<string>();
  service.sessions.listen((_, event) => {
    const { seq, stream, type, payload } = event;
    const msg = session.log.after((seq ?? 0) - 1)[0];
    const action =
      stream === "persistent" && msg ? persistent(msg) : partial(type, payload as object);
    if (stream !== "session_state") state = convReducer(state, action, NOW);
    const spoken = buildTimeline(state).filter(
      ({ kind }) => kind === "user" || kind === "assistant",
    );
    // True marks an item that isn't from the log yet: a message in the outbox or an answer still
    // streaming.
    const shown = spoken.map((item) => `${item.kind} ${"outbox" in item || "streaming" in item}`);
    expect(shown.length).toBeLessThanOrEqual(2);
    seen.add(shown.join(", "));
  });
  service.agent.send(session, { text: "write a letter", clientMsgId: "c1" });
  await clock.advance(10_000);
  // The set keeps the order in which each picture first came, so this is a sequence. No "user
  // true" comes up, since the message is already in the log when the first picture is taken.
  expect([...seen]).toEqual([
    "user false",
    "user false, assistant true",
    "user false, assistant false",
  ]);
});

describe("what is streaming", () => {
  it("gives way to what the log holds, and its late pieces change nothing", () => {
    const state = reduced([
      partial("message", { message_id: "m1", role: "assistant", text: "H", delta: true }),
      partial("message", { message_id: "m1", role: "assistant", text: "i", delta: true }),
      partial("thinking", { message_id: "th1", text: "Hm" }),
      partial("thinking", { message_id: "th1", ended: true, duration_ms: 900 }),
    ]);
    expect(buildTimeline(state)).toEqual([
      { kind: "assistant", key: "e-m1", mid: "m1", text: "Hi", streaming: true },
      {
        kind: "thinking",
        key: "e-th-th1",
        mid: "th1",
        text: "Hm",
        startedAt: NOW,
        durationMs: 900,
      },
    ]);
    // The slice stops before the turn's end, so the pieces go because their own events are stored,
    // not because the end of a run clears everything.
    const stored = reduced(log.slice(0, 4).map(persistent), state);
    expect([stored.streams.size, stored.thinks.size]).toEqual([0, 0]);
    for (const late of [
      partial("message", { message_id: "m1", text: "Hi" }),
      partial("thinking", { message_id: "th1", text: "Hm" }),
      partial("status", { status: "turn_started" }),
      persistent(log[1] as (typeof log)[number]),
      { type: "prepend", msgs: log },
    ] satisfies ConvAction[]) {
      // Each is stopped by its own rule: the two pieces by the done ids, the partial status by not
      // being a queue change, the stored start by its seq 2 below maxSeq 4, and the page by having
      // nothing before seq 1.
      expect(convReducer(stored, late)).toBe(stored);
    }
  });
});

describe("a history that is loaded while an answer streams", () => {
  const streaming = reduced([
    send,
    partial("message", { message_id: "m1", role: "assistant", text: "H" }),
    partial("thinking", { message_id: "th1", text: "Hm" }),
    partial("message", { message_id: "m2", role: "assistant", text: "And" }),
  ]);
  const shown = (state: ConvState) =>
    buildTimeline(state).flatMap((item) =>
      item.kind === "user" || item.kind === "assistant" ? [item.text] : [],
    );

  it("takes the place of what it holds, and of nothing else", () => {
    const open = reduced([{ type: "prepend", msgs: log.slice(0, 4) }], streaming);
    expect(shown(open)).toEqual(["Hello", "Hi", "And"]);
    expect(open.thinks.size).toBe(0);

    // The log was empty, so the end at seq 5 is news: it clears m2 too, though no event for it was
    // stored, and ends the local turn.
    const ended = reduced([{ type: "prepend", msgs: log }], streaming);
    expect(shown(ended)).toEqual(["Hello", "Hi"]);
    expect(ended.localTurnStart).toBeUndefined();
  });

  it("lets the turn after it go on", () => {
    const [now] = eventsOf([["status", { status: "turn_started", turn: 2 }]]);
    const next = { ...(now as (typeof log)[number]), seq: 6 };
    // Here the start at 6 follows the end at 5 within one page and takes it back, so m2 goes on.
    const first = reduced([{ type: "prepend", msgs: [...log, next] }], streaming);
    expect(shown(first)).toEqual(["Hello", "Hi", "And"]);
    // Here the start came first, so maxSeq is 6 and the end at 5 is no longer news and can't clear
    // m2.
    const later = reduced([persistent(next), { type: "prepend", msgs: log }], streaming);
    expect(shown(later)).toEqual(["Hello", "Hi", "And"]);
  });
});

it("an answer without an id gives way to its event, too", () => {
  const answer = { role: "assistant", text: "Hi", turn: 1 };
  const events = eventsOf([
    ["status", { status: "turn_started", turn: 1 }],
    ["message", answer],
  ]);
  const [start, stored] = events.map(persistent) as [ConvAction, ConvAction];
  // With no message_id, the stored event removes the piece by the key that answerKey makes of the
  // payload, and only because its seq is new.
  const state = reduced([start, partial("message", answer), stored]);
  expect(buildTimeline(state).filter(({ kind }) => kind === "assistant")).toHaveLength(1);
});

describe("a turn begun here", () => {
  const ends = (payload: object) => eventsOf([["status", { status: "turn_stopped", ...payload }]]);

  it("runs from the sending until the log shows it, or nothing sent runs", () => {
    const sent = reduced([{ ...send, startedAt: NOW - 500 }]);
    const items = buildTimeline(sent);
    expect(items.map(({ key }) => key)).toEqual(["o-c1", "tn-local"]);
    expect(items[1]).toMatchObject({ at: new Date(NOW - 500).toISOString(), local: true });

    // With its only message failed nothing runs, so the local turn is over. The retry begins one
    // at NOW; its startedAt of 1 is ignored, as the message is already known.
    const failed = reduced([{ type: "sendResult", clientMsgId: "c1", status: "failed" }], sent);
    expect(failed.localTurnStart).toBeUndefined();
    expect(reduced([{ ...send, startedAt: 1 }], failed).localTurnStart).toBe(NOW);

    // The logged message empties the outbox, but the logged start doesn't remove localTurnStart:
    // the turn keeps the earlier time of sending and only loses its local mark.
    const open = reduced(log.slice(0, 2).map(persistent), sent);
    expect(open.outbox).toEqual([]);
    const turn = buildTimeline(open).find(({ kind }) => kind === "turn");
    expect(turn).toMatchObject({ at: new Date(NOW - 500).toISOString() });
    expect(turn).not.toHaveProperty("local");
  });

  it("outlasts being steered, but no other end", () => {
    const sent = reduced([send]);
    const [steered] = ends({ reason: "steered" });
    const [stopped] = ends({ reason: "user_stopped" });
    expect(reduced([persistent(steered as never)], sent).localTurnStart).toBe(NOW);
    expect(reduced([persistent(stopped as never)], sent).localTurnStart).toBeUndefined();
  });

  it("isn't begun while the log shows one", () => {
    expect(hasOpenTurn(log)).toBe(false);
    const open = reduced(log.slice(0, 3).map(persistent));
    expect(reduced([{ ...send, clientMsgId: "c2" }], open).localTurnStart).toBeUndefined();
  });
});

it("a restored conversation keeps failed messages only; automatic ones never show", () => {
  const state = reduced([
    ...log.slice(0, 2).map(persistent),
    { ...send, clientMsgId: "c2" },
    { ...send, clientMsgId: "wb_auto_resume_1" },
    { ...send, clientMsgId: "c3" },
    { type: "sendResult", clientMsgId: "wb_auto_resume_1", status: "failed" },
    { type: "sendResult", clientMsgId: "c3", status: "failed" },
    partial("status", { status: "queue_changed", queue: { items: [] } }),
  ]);
  const restored = reduced([{ type: "hydrate", state }]);
  expect(restored.queue).toBeUndefined();
  const keys = buildTimeline(restored).map(({ key }) => key);
  // c2 was still sending and is dropped by the restore. The automatic message failed like c3 and
  // stays in the restored outbox, so it is buildTimeline that leaves it out.
  expect(keys.filter((key) => key.startsWith("o-"))).toEqual(["o-c3"]);
});

it("what subagents did stands under the call that started them, at any depth", () => {
  const call = (id: string, parent?: string) =>
    [
      "tool",
      { tool_call_id: id, tool: "Task", phase: "started", parent_tool_use_id: parent },
    ] as const;
  const events = eventsOf([
    ["status", { status: "turn_started" }],
    call("a"),
    call("b", "a"),
    call("c", "b"),
    call("d", "not there"),
    ["message", { role: "assistant", text: "Done", message_id: "m", parent_tool_use_id: "a" }],
  ]);
  const items = buildTimeline(reduced(events.map(persistent)));
  const tools = items.filter(({ kind }) => kind === "tool");
  // Under a stand b and the message, which makes 2 children; its steps are b and c, also 2, as the
  // message isn't a call. d names a parent that isn't there and stays on top without children.
  expect(tools.map((item) => [item.children?.length, subagentSteps(item)])).toEqual([
    [2, 2],
    [undefined, 0],
  ]);
});

it("approvals: what still waits, what is held back, and a rule for the session", () => {
  const ask = (id: string, more: object = {}) =>
    ["approval", { approval_id: id, kind: "permission", tool: "Bash", ...more }] as const;
  const events = eventsOf([
    ["status", { status: "turn_started" }],
    ask("a"),
    ask("b"),
    ask("mail", { action: { kind: "send_mail" } }),
    [
      "status",
      { status: "approval_resolved", approval_id: "b", decision: "allow", approval_scope: "once" },
    ],
  ]);
  const state = reduced(events.map(persistent));
  const ids = (items: readonly ConvItem[]) =>
    items.flatMap((item) => (item.kind === "approval" ? [item.approval.approval_id] : []));
  const held = new Map([
    ["a", NOW + 600],
    ["mail", NOW + 600],
  ]);
  expect(ids(pendingApprovals(buildTimeline(state)))).toEqual(["a", "mail"]);
  // At NOW, a is held back until NOW + 600, while mail, the one with an action, stays although the
  // map names it too. At exactly NOW + 600 the hold is over and a is back.
  expect(ids(holdPendingApprovals(buildTimeline(state), held, NOW))).toEqual(["b", "mail"]);
  expect(ids(holdPendingApprovals(buildTimeline(state), held, NOW + 600))).toEqual([
    "a",
    "b",
    "mail",
  ]);

  const answer: ConvAction = {
    type: "answer",
    approvalId: "a",
    decision: "allow",
    scope: "session",
  };
  const answered = reduced([answer], state);
  expect([sessionAllowRule(state), sessionAllowRule(answered)]).toEqual([false, true]);
  // The session rule already held while the answer was "sending". A conflict takes it back, yet a
  // doesn't return to those that wait.
  const lost = reduced([{ type: "answerResult", approvalId: "a", status: "conflict" }], answered);
  expect(sessionAllowRule(lost)).toBe(false);
  expect(ids(pendingApprovals(buildTimeline(lost)))).toEqual(["mail"]);
});
