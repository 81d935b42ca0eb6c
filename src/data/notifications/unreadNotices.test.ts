/*
 * Runs the unread count inside a whole test app with one signed-in user, and checks that it keeps
 * up with the service through events, reconnects, a held answer and the sign-out. The tests change
 * notices at the service, let the clock settle, and compare `count`, which the app shows, with
 * `waiting`, which is read from the service directly. `start(false)` leaves the connection closed
 * for the test to open.
 */
import { createDevice, startApp } from "@testing/testApp";
import { expect, test } from "vitest";
import { unreadNotices } from "./unreadNotices";

async function start(connected = true) {
  const app = await startApp(createDevice({ scenario: "busy" }));
  await app.signIn("usr_mara");
  const { clock, services, service, calls } = app;
  const notices = services.scope.get(unreadNotices);
  await notices.refresh();
  if (connected) services.realtime.open();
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

test("a notice counts at once, and a count that the service tells beats a late answer", async () => {
  const { service, notices, clock, count, waiting, asked, raise } = await start();
  // One request is the refresh in `start`, the other comes from the opening of the connection.
  expect([asked(), count()]).toEqual([2, waiting()]);
  await raise();
  expect([asked(), count()]).toEqual([3, waiting()]);

  service.trouble.call({ operation: "notify.ListNotifications", hold: true });
  const late = notices.refresh();
  await clock.settle();
  const [{ notification_id = "" } = {}] = service.notifications.unread("usr_mara");
  service.notifications.markRead("usr_mara", { notification_ids: [notification_id] });
  await clock.settle();
  // Taken before one more notice is recorded, so that the expected number is the one of the read
  // event, which raised the generation and thereby outdated the held request.
  const told = waiting();
  service.notifications.record("usr_mara", { kind: "question", name: "Untold" }, clock.wall());
  service.trouble.release();
  await late;
  expect(count()).toBe(told);
});

test("what came between the first count and the first connection counts, too", async () => {
  const { services, clock, count, waiting, raise } = await start(false);
  await raise();
  services.realtime.open();
  await clock.settle();
  expect(count()).toBe(waiting());
});

test("what came while there was no connection counts once there is one, and nothing after the sign-out", async () => {
  const { service, services, clock, count, waiting, raise } = await start();
  service.hub.closeAll(1011);
  await raise();
  // Nobody reopens the connection by hand: this leaves the client time to do so, and the open
  // status then refreshes.
  await clock.advance(20_000);
  expect(count()).toBe(waiting());
  service.notifications.markRead("usr_mara", { all: true });
  await clock.settle();
  expect(count()).toBe(0);
  await services.platform.auth.signOut();
  expect(count()).toBeUndefined();
});

test("the phone shows no longer what was read elsewhere, and all else still", async () => {
  const { service, notices, phonePush, clock, count, waiting } = await start();
  const raised = Array.from({ length: 3 }, (_, at) =>
    service.notifications.raise("usr_mara", { kind: "question", name: `${at}` }),
  );
  const [read, ...others] = raised.map(({ notification_id }) => notification_id);
  for (const id of [read, ...others, "long ago"]) {
    phonePush.show({ id: `push ${id}`, wb: { notification_id: id } });
  }
  // Neither this push nor "long ago" matches a notice that the answer lists as read, so both must
  // stay.
  phonePush.show({ id: "without a notice" });
  service.notifications.markRead("usr_mara", { notification_ids: [read ?? ""] });
  // A read event with a count just sets the number. Pushes are dismissed by a refresh, which asks
  // for the latest notices, read ones included, while the phone shows any.
  await notices.refresh();
  await clock.settle();
  const left = [...others, "long ago"].map((id) => `push ${id}`);
  expect([...phonePush.tray.keys()]).toEqual([...left, "without a notice"]);
  expect(count()).toBe(waiting());
});
