import { expect, it, vi } from "vitest";
import type { Session } from "@/core/contract/session";
import { createSessionsStore } from "@/core/stores/sessionsStore";
import { applySessionState } from "./applySessionState";

const held = { session_id: "s1", state: "running", revision: 4, title: "Old" };

it.each<[string, Session | undefined, unknown, object | undefined]>([
  ["a bare state changes only the state", held, { session_id: "s1" }, { ...held, state: "idle" }],
  ["a bare state of an unknown session is nothing", undefined, { session_id: "s1" }, undefined],
  [
    "a whole record replaces the held one",
    held,
    { session_id: "s1", revision: 5 },
    { session_id: "s1", revision: 5, state: "idle" },
  ],
  [
    "a field that is null is absent",
    held,
    { session_id: "s1", revision: 5, title: null },
    { session_id: "s1", revision: 5, state: "idle" },
  ],
  ["an older record changes nothing", held, { session_id: "s1", revision: 4, title: "New" }, held],
  [
    "another session's record is no record",
    held,
    { session_id: "s2", revision: 9 },
    { ...held, state: "idle" },
  ],
])("%s", (_name, before, payload, after) => {
  const store = createSessionsStore();
  if (before) store.getState().upsertSessions([before]);
  applySessionState(store, "s1", "idle", payload);
  expect(store.getState().byId.s1).toEqual(after);

  const write = vi.fn();
  store.subscribe(write);
  applySessionState(store, "s1", "idle", payload);
  expect(write).not.toHaveBeenCalled();
});
