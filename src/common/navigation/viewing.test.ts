import { expect, test, vi } from "vitest";
import type { NavigationRoute } from "./navigationState";
import { createViewing } from "./viewing";

const on = (...routes: NavigationRoute[]) => ({ routes });

test("the deepest route tells what is viewed; only changes are told", () => {
  const viewing = createViewing();
  const told = vi.fn();
  viewing.subscribeViewingRef(told);
  const chat = { name: "Chat", params: { sessionId: "a:1" } };
  viewing.setViewingState(on({ name: "Home" }, chat));
  viewing.setViewingState(on(chat, { name: "ChatModel", params: { sessionId: "a:1" } }));
  expect([viewing.getViewingRef(), told.mock.calls.length]).toEqual(["session:a:1", 1]);
  expect(viewing.isViewingSession("a:1")).toBe(true);

  const account = { name: "SettingsAccount" };
  viewing.setViewingState(on(chat, { name: "Settings", state: { index: 0, routes: [account] } }));
  expect([viewing.getViewingRoute(), viewing.getViewingRef()]).toEqual([account, undefined]);
  viewing.setViewingState(on({ name: "Chat", params: { sessionId: "" } }));
  expect(told).toHaveBeenCalledTimes(2);
});

test("in the background no session is viewed, yet the place is kept", () => {
  const viewing = createViewing();
  const told = vi.fn();
  viewing.setViewingState(on({ name: "LiveSheet", params: { sessionId: "s1" } }));
  viewing.subscribeViewingSession(told);
  viewing.setAppActive(false);
  expect([viewing.getViewingSessionId(), viewing.getViewingRef()]).toEqual([null, "session:s1"]);
  viewing.setAppActive(true);
  expect([viewing.getViewingSessionId(), told.mock.calls.length]).toEqual(["s1", 2]);
});
