import { createDevice, startApp } from "@testing/testApp";
import { expect, test } from "vitest";
import { unreadNotices } from "./unreadNotices";

async function start() {
  const app = await startApp(createDevice({ scenario: "busy" }));
  await app.signIn("usr_mara");
  const { clock, services, service, calls } = app;
  const notices = services.scope.get(unreadNotices);
  await notices.refresh();
  services.realtime.open();
  await clock.settle();
  return {
    ...app,
    notices,
    count: () => notices.store.getState().count,
    waiting: () => service.notifications.unread("usr_mara").length,
    asked: () => calls().filter((id) => id === "notify.ListNotifications").length,
    async raise() {
      service.notifications.raise("usr_mara", { kind: "question", name: "One" });
      await clock.settle();
    },
  };
}

test("the service is asked once for a row of notices, and a count that it tells beats a late answer", async () => {
  const { service, notices, clock, count, waiting, asked, raise } = await start();
  expect([asked(), count()]).toEqual([1, waiting()]);
  for (const _ of [1, 2, 3]) {
    await raise();
    await clock.advance(1000);
  }
  expect(asked()).toBe(1);
  await clock.advance(500);
  expect([asked(), count()]).toEqual([2, waiting()]);

  service.trouble.call({ operation: "notify.ListNotifications", hold: true });
  const late = notices.refresh();
  await clock.settle();
  service.notifications.markRead("usr_mara", { all: true });
  await raise();
  service.trouble.release();
  await late;
  expect(count()).toBe(0);
});

test("what came while there was no connection counts once there is one, and nothing after the sign-out", async () => {
  const { service, services, clock, count, waiting, raise } = await start();
  service.hub.closeAll(1011);
  await raise();
  await clock.advance(20_000);
  expect(count()).toBe(waiting());
  service.notifications.markRead("usr_mara", { all: true });
  await services.scope.get(unreadNotices).refresh();
  expect(count()).toBe(0);
  await services.platform.auth.signOut();
  expect(count()).toBeUndefined();
});
