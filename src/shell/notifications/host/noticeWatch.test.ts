import { createDevice, startApp } from "@testing/testApp";
import { expect, test } from "vitest";
import { createViewing } from "@/common/navigation/viewing";
import { noticePreferences } from "@/data/notifications/noticePreferences";
import { createNoticeBanners } from "../model/noticeBanners";
import type { NoticeTarget } from "../model/noticeTarget";
import { NoticeWatch } from "./noticeWatch";

const about = (id: string) => ({ ref: `session:${id}`, name: id });

async function start() {
  const app = await startApp(createDevice({ scenario: "busy" }));
  const { clock, service, services } = app;
  const { api, platform, realtime, scope } = services;
  await app.signIn("usr_mara");
  app.phonePush.allow();
  const opened: NoticeTarget[] = [];
  const screens = { ready: true, at: "home" };
  const banners = createNoticeBanners({ hideMs: 6000, timers: clock.scheduler });
  const viewing = createViewing();
  const watch = new NoticeWatch({
    api,
    signedIn: platform.auth.signedIn,
    preferences: () => scope.get(noticePreferences).recent(),
    permission: platform.push.controller.permission,
    viewing,
    banners,
    navigation: {
      canOpen: () => screens.ready,
      navigate: (target) => opened.push(target),
      at: () => screens.at,
    },
    timers: clock.scheduler,
  });
  platform.auth.onChange((signedIn) => watch.signInChanged(signedIn));
  viewing.subscribeViewingSession(watch.chatChanged);
  realtime.onUserEvent((event) => watch.hear(event));
  platform.push.events.onReceive((push) => void watch.pushReceived(push));
  platform.push.events.onOpen((push) => watch.pushOpened(push));
  realtime.open();
  await clock.settle();
  return {
    ...app,
    watch,
    viewing,
    screens,
    banners,
    /** Names the targets that were opened. */
    opened: () =>
      opened.map(({ name, params }) => [name, ...Object.values(params ?? {})].join(" ")),
    shown: () => banners.get().map(({ title }) => title),
    unread: () => service.notifications.unread("usr_mara").length,
    async raise(kind: "question" | "session_completed" | "session_failed", id: string) {
      const notice = service.notifications.raise("usr_mara", { kind, ...about(id) });
      await clock.settle();
      return notice;
    },
  };
}

test("socket and push tell of one notice, and one banner leads to it and marks it read", async () => {
  const { watch, phonePush, raise, banners, shown, opened, clock, unread } = await start();
  const before = unread();
  const { notification_id, ref, kind } = await raise("question", "ses_tides");
  phonePush.arrive({ id: "p1", title: "again", wb: { notification_id, ref, kind } });
  await clock.settle();
  expect(shown()).toEqual(["ses_tides"]);
  expect(unread()).toBe(before + 1);

  watch.bannerPressed(banners.get());
  await clock.settle();
  expect([shown(), opened(), unread()]).toEqual([[], ["Chat ses_tides"], before]);
});

test("a pressed push is read, though the line breaks as the app wakes", async () => {
  const { service, phonePush, raise, clock } = await start();
  const { notification_id, ref } = await raise("question", "ses_tides");
  service.trouble.call({ operation: "notify.MarkRead", cut: true });
  phonePush.open({ id: "p1", wb: { notification_id, ref } });
  await clock.advance(500);
  expect(service.notifications.unread("usr_mara").map((notice) => notice.ref)).not.toContain(ref);
});

test("a banner says the same, though the push was faster than the socket", async () => {
  const { service, phonePush, banners, clock } = await start();
  const { notification_id, ref, kind } = service.notifications.raise("usr_mara", {
    kind: "question",
    ...about("ses_tides"),
  });
  phonePush.arrive({ id: "p1", title: "by push", wb: { notification_id, ref, kind } });
  await clock.settle();
  expect(banners.get()).toMatchObject([{ title: "ses_tides", body: "Has a question for you." }]);
});

test("what is answered on another device takes its banner along", async () => {
  const { service, raise, shown, clock } = await start();
  const { ref } = await raise("question", "ses_tides");
  service.notifications.markRead("usr_mara", { ref: "session:ses_seeds" });
  await clock.settle();
  expect(shown()).toEqual(["ses_tides"]);
  service.notifications.markRead("usr_mara", { ref });
  await clock.settle();
  expect(shown()).toEqual([]);
});

test("no banner tells of what is on screen, or of what the user has switched off a moment ago", async () => {
  const { viewing, services, raise, shown, clock } = await start();
  const look = (name: string) =>
    viewing.setViewingState({ routes: [{ name, params: { sessionId: "ses_tides" } }] });
  look("Chat");
  await raise("question", "ses_tides");
  expect(shown()).toEqual([]);
  look("Live");
  await raise("question", "ses_tides");
  expect(shown(), "of the chat beneath").toEqual(["ses_tides"]);
  look("Chat");
  expect(shown()).toEqual([]);
  await raise("question", "ses_seeds");
  expect(shown()).toEqual(["ses_seeds"]);

  await services.scope.get(noticePreferences).change("task_failed", false);
  await raise("session_failed", "ses_fair");
  expect(shown()).toEqual(["ses_seeds"]);
  viewing.setAppActive(false);
  await raise("question", "ses_swap");
  expect(shown()).toEqual(["ses_seeds"]);
  await clock.advance(6000);
  expect(shown()).toEqual([]);
});

test("the next user sees no banner and no screen that the last one’s notices caused", async () => {
  const { service, services, phonePush, raise, shown, opened, clock, signIn } = await start();
  service.trouble.call({ operation: "notify.GetNotificationPreferences", hold: true });
  service.trouble.call({ operation: "session.GetSession", hold: true });
  await raise("question", "ses_tides");
  phonePush.open({ id: "p1", wb: { ref: "session:ses_tides" } });
  await clock.settle();
  await services.platform.auth.signOut();
  await signIn("usr_jonas");
  service.trouble.release();
  await clock.settle();
  expect([shown(), opened()]).toEqual([[], []]);
});

test("on a slow line the last pressed opens, and nobody is taken away from what they have begun", async () => {
  const { service, screens, viewing, phonePush, banners, opened, shown, raise, watch, clock } =
    await start();
  service.trouble.call({ operation: "session.GetSession", hold: true, times: 2 });
  await raise("question", "ses_tides");
  watch.bannerPressed(banners.get());
  phonePush.open({ id: "p1", wb: { ref: "session:ses_seeds" } });
  await clock.settle();
  service.trouble.release();
  await clock.settle();
  expect(opened()).toEqual(["Chat ses_seeds"]);

  service.trouble.call({ operation: "session.GetSession", hold: true });
  await raise("question", "ses_fair");
  watch.bannerPressed(banners.get());
  await clock.settle();
  screens.at = "home, writing";
  service.trouble.release();
  await clock.settle();
  expect([opened(), shown()]).toEqual([["Chat ses_seeds"], ["ses_fair"]]);
  watch.bannerPressed(banners.get());
  await clock.settle();
  expect(opened()).toEqual(["Chat ses_seeds", "Chat ses_fair"]);

  service.trouble.call({ operation: "session.GetSession", hold: true });
  phonePush.open({ id: "p2", title: "tides", wb: { ref: "ses_tides" } });
  await clock.settle();
  screens.at = "its side chat, writing";
  const look = (name: string) =>
    viewing.setViewingState({ routes: [{ name, params: { sessionId: "ses_tides" } }] });
  look("SideChat");
  service.trouble.release();
  await clock.settle();
  expect(shown(), "of the chat beneath").toEqual(["tides"]);
  look("Chat");
  expect(shown(), "of a chat that was opened by hand").toEqual([]);
});

test("what started the app opens once its screen can be shown, and not for another user", async () => {
  const { watch, services, screens, phonePush, opened, clock, signIn } = await start();
  screens.ready = false;
  phonePush.open({ id: "p1", wb: { ref: "ses_tides" } });
  phonePush.open({ id: "p2", wb: "unreadable" });
  expect(opened()).toEqual([]);
  screens.ready = true;
  watch.screensChanged();
  watch.screensChanged();
  await clock.settle();
  expect(opened()).toEqual(["Notifications"]);

  screens.ready = false;
  phonePush.open({ id: "p3", wb: { ref: "ses_tides" } });
  await services.platform.auth.signOut();
  screens.ready = true;
  await signIn("usr_jonas");
  watch.screensChanged();
  await clock.settle();
  expect(opened()).toEqual(["Notifications"]);
});
