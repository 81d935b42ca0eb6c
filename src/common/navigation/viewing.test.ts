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
  expect(viewing.isViewingSession("a:1")).toBe(true);
  viewing.setViewingState(on(chat, { name: "ChatModel", params: { sessionId: "a:1" } }));
  expect([viewing.getViewingRef(), told.mock.calls.length]).toEqual(["session:a:1", 1]);

  const account = { name: "SettingsAccount" };
  viewing.setViewingState(on(chat, { name: "Settings", state: { index: 0, routes: [account] } }));
  expect([viewing.getViewingRoute(), viewing.getViewingRef()]).toEqual([account, undefined]);
  viewing.setViewingState(on({ name: "Chat", params: { sessionId: "" } }));
  expect(told).toHaveBeenCalledTimes(2);
});

test("a session is viewed only while its chat is in front, yet the place is kept", () => {
  const viewing = createViewing();
  const told = vi.fn();
  const chat = { name: "Chat", params: { sessionId: "s1" } };
  viewing.setViewingState(on(chat));
  viewing.subscribeViewingSession(told);
  const views = () => [viewing.getViewingSessionId(), viewing.getViewingRef()];
  viewing.setAppActive(false);
  expect(views()).toEqual([null, "session:s1"]);
  viewing.setAppActive(true);
  expect([...views(), told.mock.calls.length]).toEqual(["s1", "session:s1", 2]);
  viewing.setViewingState(on(chat, { name: "LiveSheet", params: { sessionId: "s1" } }));
  expect([...views(), told.mock.calls.length]).toEqual([null, "session:s1", 3]);
});
