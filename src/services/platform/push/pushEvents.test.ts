import { createClock } from "@testing/clock";
import { PretendPush } from "@testing/pretendPush";
import { expect, test, vi } from "vitest";
import { createPushEvents } from "./pushEvents";
import { installPushHandlers } from "./pushHandlers";
import type { PushEvent } from "./pushPort";

const { settle } = createClock();

function start(phone = new PretendPush()) {
  const events = createPushEvents();
  const setBadge = vi.fn();
  installPushHandlers(phone.native(), events, setBadge);
  const heard: PushEvent[] = [];
  events.onReceive((event) => heard.push(event));
  return { phone, events, setBadge, heard };
}

test("what started the app is opened once, though the system tells of it twice", async () => {
  const phone = new PretendPush();
  phone.launcher = { id: "1", title: "Done", wb: { ref: "session:s1" } };
  const { events } = start(phone);
  // Cleared, so that a reload finds nothing to open.
  await settle();
  expect(phone.launcher).toBeUndefined();
  const opened = vi.fn();
  const stop = events.onOpen(opened);
  phone.open({ id: "1" });
  stop();
  events.onOpen(opened);
  expect(opened.mock.calls).toEqual([
    [{ id: "1", title: "Done", payload: { ref: "session:s1" }, coldStart: true }],
  ]);
});

test("of several opened before anybody listens, the last one counts", () => {
  const { phone, events } = start();
  phone.open({ id: "1" });
  phone.open({ id: "2", wb: "unreadable" });
  const opened = vi.fn();
  events.onOpen(opened);
  expect(opened.mock.calls).toEqual([[{ id: "2", payload: {}, coldStart: false }]]);
});

test("a push that can't be read is passed over, and one that only dismisses clears the tray", async () => {
  const { phone, heard, setBadge } = start();
  phone.show({ id: "1", wb: { ref: "session:s1" } });
  phone.show({ id: "2", wb: { ref: "session:s2" } });
  phone.arrive({ id: "3", wb: "{" });
  phone.arrive({ id: "4", wb: { dismiss_ref: "session:s1", badge: 3 } });
  await settle();
  expect([...phone.tray.keys()]).toEqual(["2"]);
  expect(setBadge.mock.calls).toEqual([[3]]);
  expect(heard).toEqual([]);

  phone.arrive({ id: "5", title: "Question", wb: { kind: "question" } });
  expect(heard).toEqual([{ id: "5", title: "Question", payload: { kind: "question" } }]);
});
