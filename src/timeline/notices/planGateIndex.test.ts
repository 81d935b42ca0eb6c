import { expect, test } from "vitest";
import type { SessionEvent } from "@/core/contract/session";
import { createPlanGateIndex, indexPlanGate, planGateView } from "./planGateIndex";

const event = (seq: number, type: string, payload: Record<string, unknown>): SessionEvent => ({
  session_id: "s",
  seq,
  type,
  payload,
  created_at: "2026-03-05T10:00:00Z",
});
const held = (seq: number, clientMsgId: string) =>
  event(seq, "message", { role: "user", delivery_state: "awaiting_plan", clientMsgId });
const gate = (seq: number, plan_gate: Record<string, unknown>) =>
  event(seq, "status", { status: "plan_gate", plan_gate });

function feed(...events: SessionEvent[]) {
  const index = createPlanGateIndex();
  const changed = events.map((each) => [...new Set(indexPlanGate(index, each))].sort());
  return { index, changed: changed.at(-1), view: (id: string) => planGateView(index, id) };
}

test("only the latest held message is the card, and letting it through hands the card on", () => {
  const before = feed(held(1, "a"), held(4, "b"));
  expect(before.changed).toEqual([1, 4]);
  expect(before.view("a")).toEqual({ state: "open", card: false, done: false, expired: false });

  const after = feed(held(1, "a"), held(4, "b"), gate(5, { state: "cleared", clientMsgId: "b" }));
  expect(after.changed).toEqual([1, 4]);
  expect(after.view("a")?.card).toBe(true);
  expect(after.view("b")).toMatchObject({ state: "cleared", done: true });
});

test("an event that names nobody changes every message still held", () => {
  const { view, changed } = feed(
    held(1, "a"),
    held(2, "b"),
    gate(3, { state: "canceled", client_msg_ids: [], cancel_reason: "expired" }),
  );
  expect(changed).toEqual([1, 2]);
  expect([view("a"), view("b")].map((info) => info?.expired)).toEqual([true, true]);
});

test("a hold that opens again no longer counts as expired", () => {
  const { view } = feed(
    held(1, "a"),
    gate(2, { state: "canceled", cancel_reason: "expired" }),
    gate(3, { state: "open", clientMsgId: "a" }),
  );
  expect(view("a")).toEqual({ state: "open", card: true, done: false, expired: false });
});

test.each([
  ["a message that is not held", event(2, "message", { role: "user", clientMsgId: "x" })],
  [
    "a held message of the agent",
    event(2, "message", { role: "assistant", delivery_state: "awaiting_plan", clientMsgId: "x" }),
  ],
  ["a hold of an unknown message without a number", gate(2, { state: "open", clientMsgId: "x" })],
  ["a status without a record", event(2, "status", { status: "plan_gate" })],
  ["a message already known", held(2, "a")],
])("%s changes nothing", (_name, other) => {
  const { changed, view } = feed(held(1, "a"), other);
  expect(changed).toEqual([]);
  expect(view("x")).toBeUndefined();
});
