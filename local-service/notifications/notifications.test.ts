/*
 * Tests notices from end to end: calls go through the API client to a local service, and their
 * effects are read from the inbox, from the recorded socket events and from a simulated phone.
 * `startInbox` builds a fresh service for each test. Time passes by `clock.advance`, not by
 * waiting.
 */
import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";

/**
 * 64 hex digits, the shortest token that registration accepts.
 */
const TOKEN = "a1".repeat(32);

function startInbox(scenario: "busy" | "empty" = "busy") {
  const local = startLocalService({ scenario });
  const { runtime, auth, service, clock } = local;
  const api = createApiClient({ runtime, auth, baseUrl: LOCAL_BASE_URL });
  const told: [type: string, payload: object][] = [];
  // Replaces the hub's method, so that events for sockets land in `told` instead.
  service.hub.tellUser = (_user, type, payload) => void told.push([type, payload as object]);
  const session = (id: string) =>
    service.sessions.add("usr_mara", { session_id: id, title: id, state: "idle" });
  // Unread ones only, newest first.
  const kinds = () => service.notifications.unread("usr_mara").map(({ kind, ref }) => [kind, ref]);
  const register = () =>
    api.call("notify.RegisterPushDevice", {
      platform: "ios",
      client_device_id: "d1",
      apns_token: TOKEN,
      bundle_id: "com.corvane.cloud.ios",
      environment: "sandbox",
      locale: "en-GB",
    });
  return {
    ...local,
    api,
    told,
    session,
    kinds,
    register,
    phone: service.pushes.phone(TOKEN),
    clock,
  };
}

test("a session tells when it waits, until it is answered, and when it is done", async () => {
  const { service, clock, session, kinds, told } = startInbox("empty");
  const one = session("s1");
  service.agent.send(one, { text: "publish it" });
  await clock.advance(100);
  expect(kinds()).toEqual([["approval", "session:s1"]]);
  const asked = one.log.after(0).find(({ type }) => type === "approval");
  // Answering marks the session's notices read by their ref, with no call to `MarkRead`.
  service.agent.answer("usr_mara", String(asked?.payload.approval_id), { decision: "deny" });
  expect(told.at(-1)).toMatchObject(["notify.read", { ref: "session:s1", unread_count: 0 }]);
  await clock.advance(100);
  expect(kinds()).toEqual([["session_completed", "session:s1"]]);

  service.agent.send(one, { text: "hello" });
  // Neither a run that the user stops nor one of an assistant session adds a notice: the single
  // one left is from the run before.
  service.agent.stop(one);
  const assistant = service.sessions.add("usr_mara", { ...one.record, surface: "assistant" });
  service.agent.send(assistant, { text: "hello" });
  await clock.advance(100);
  expect(kinds()).toHaveLength(1);
});

test("pages go on where the last one ended, whatever comes and is read meanwhile", async () => {
  const { api, service } = startInbox();
  const before = service.notifications.of("usr_mara").map((notice) => notice.notification_id);
  const listed: string[] = [];
  let cursor: string | undefined;
  do {
    const reply = await api.call("notify.ListNotifications", { limit: 20, cursor });
    listed.push(...(reply.items ?? []).map((notice) => notice.notification_id));
    cursor = reply.page?.next_cursor;
    // Each turn puts a new notice on top and reads the one that the cursor names. Neither may
    // shift the next page, so the list has to equal the one taken at the start.
    service.notifications.raise("usr_mara", { kind: "alert", name: "New" });
    service.notifications.markRead("usr_mara", { notification_ids: listed.slice(-1) });
  } while (cursor);
  expect(listed).toEqual(before);

  const unread = await api.call("notify.ListNotifications", { limit: 1, unread_only: true });
  expect(unread.unread_count).toBeGreaterThan(4);
  // Reads the cursor's own notice, which drops it from the unread ones. The next page must still
  // start after it and hold all the others, hence one less than the count before.
  service.notifications.markRead("usr_mara", {
    notification_ids: [unread.page?.next_cursor ?? ""],
  });
  const next = await api.call("notify.ListNotifications", {
    limit: 99,
    unread_only: true,
    cursor: unread.page?.next_cursor,
  });
  expect(next.items).toHaveLength((unread.unread_count ?? 0) - 1);
});

test("a push reaches registered devices if the preferences allow it, and goes once it is read", async () => {
  const { api, service, register, phone } = startInbox("empty");
  const raise = () =>
    service.notifications.raise("usr_mara", { kind: "approval", ref: "session:s1", name: "One" });
  // No device is registered yet, so nothing is pushed, but the notice stays unread. That is why
  // the next push carries badge 2.
  raise();
  expect(phone.tray).toEqual([]);
  await register();
  const { notification_id } = raise();
  expect(phone.tray).toMatchObject([
    { title: "One", body: "Waits for your approval.", wb: { notification_id, badge: 2 } },
  ]);

  await api.call("notify.UpdateNotificationPreferences", { needs_attention: false });
  raise();
  const prefs = await api.call("notify.UpdateNotificationPreferences", { needs_attention: true });
  expect(prefs).toEqual(await api.call("notify.GetNotificationPreferences"));
  await api.call("notify.UpdateNotificationPreferences", { push_enabled: false });
  raise();
  // Four notices are unread by now, but the last two were held back by the switches, so the phone
  // still shows one push and badge 2.
  expect([phone.tray.length, phone.badge]).toEqual([1, 2]);

  expect(await api.call("notify.MarkRead", { notification_ids: [notification_id] })).toEqual({
    unread_count: 3,
  });
  // Removing a read push doesn't depend on the preferences: it gets through although
  // `push_enabled` is off, and brings the badge up to date.
  expect([phone.tray.length, phone.badge]).toEqual([0, 3]);
  await api.call("notify.MarkRead", { all: true });
  expect(phone.badge).toBe(0);
});

test("only a window in front gets pushes; a device without its user keeps none", async () => {
  const { service, register, phone } = startInbox("empty");
  await register();
  const got: string[] = [];
  const close = phone.open("w1", (event, { title }) => got.push(`${event} ${title}`));
  const raise = (name: string) =>
    service.notifications.raise("usr_mara", { kind: "question", name });
  // The window is open but not in front, so this one goes to the tray.
  raise("behind");
  phone.tell({ window: "w1", inFront: true });
  // Goes to the window instead, so "behind" is still the one lying in the tray.
  raise("in front");
  const [lying] = phone.tray;
  // `press` gives true when an open window takes the push, and false once it is closed.
  expect(lying && phone.press(lying)).toBe(true);
  expect(got).toEqual(["push in front", "open behind"]);
  close();
  raise("closed");
  const [later] = phone.tray;
  expect(later && phone.press(later)).toBe(false);

  raise("hers");
  // Another user can't unregister the device, so its tray stays. Its own user's call empties the
  // tray and removes the device, and the last notice reaches no phone.
  service.pushes.unregister({ userId: "usr_jonas", client_device_id: "d1" });
  expect(phone.tray).toHaveLength(1);
  service.pushes.unregister({ userId: "usr_mara", client_device_id: "d1" });
  raise("nobody’s");
  expect([phone.tray, service.pushes.devices]).toEqual([[], []]);
});
