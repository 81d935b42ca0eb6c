import { agentAtWorkEnded } from "../agentAtWork";
import { expect, test } from "./journey";
import { INSETS } from "./layout";
import { notificationOf } from "./phone";

test("a phone that may notify shows the count, and opens the notification that it was started with", async ({
  phone,
  service,
  system,
}) => {
  const { notifications } = phone.device;
  await phone.tap(/^Continue with/);
  await phone.tap("Menu");
  await phone.tap(/· Settings$/);
  await phone.tap("General");
  await phone.tap("Allow");
  await phone.see("Review");
  await agentAtWorkEnded(service);
  const unread = service.notifications.unread("usr_mara").length;
  await phone.until(() => notifications.badge === unread, "the badge");
  // The service reaches iPhones only.
  const registered = system === "ios" ? 1 : 0;
  await phone.until(() => service.pushes.devices.length === registered, "the registration");

  service.notifications.raise("usr_mara", { kind: "question", name: "One" });
  const banner = async () => phone.app.screen.placeOf(await phone.see("Dismiss notification")).y;
  await expect.poll(banner, "clear of the status bar").toBeGreaterThan(INSETS.top);

  notifications.opened = notificationOf("ses_tides");
  phone.start();
  await phone.see(/Nothing is broken/);
  expect(notifications.opened).toBeNull();
});

test("what an iPhone shows of a user ends with their sign-out, also when the service doesn’t answer", async ({
  phone,
  service,
  system,
}) => {
  test.skip(system !== "ios", "The service reaches iPhones only.");
  const { notifications } = phone.device;
  notifications.allowed = true;
  await phone.signIn();
  await phone.until(() => service.pushes.devices.length === 1, "the registration");
  notifications.shown = [notificationOf("ses_tides").notification];
  service.trouble.call({ operation: "notify.UnregisterPushDevice", hold: true });
  await phone.tap("Menu");
  await phone.tap(/· Settings$/);
  await phone.tap("Sign out");
  await phone.see("Signing out…");
  await phone.see(/^Continue with/);
  const isSilent = () => !notifications.reachable && notifications.shown.length === 0;
  await phone.until(isSilent, "silence");
  service.trouble.release();

  await phone.signIn();
  await phone.until(() => notifications.reachable, "pushes for the next user");
});

test("what was read at the desk is gone from the phone once the app is back", async ({
  phone,
  service,
}) => {
  const { notifications } = phone.device;
  await phone.signIn();
  phone.leave();
  const arrived = ["ses_tides", "ses_seeds"].map((id) => {
    const notice = service.notifications.raise("usr_mara", { kind: "question", name: id });
    notifications.shown.push(notificationOf(id, notice).notification);
    return notice.notification_id;
  });
  service.notifications.markRead("usr_mara", { notification_ids: arrived.slice(0, 1) });
  phone.comeBack();
  const shown = () => notifications.shown.map(({ request }) => request.identifier);
  await expect.poll(shown).toEqual(["ses_seeds"]);
});

test("a row of the inbox leads to what it is about", async ({ phone }) => {
  await phone.signIn();
  phone.open("notifications");
  await phone.tap("Find recipes by plural");
  await phone.see("Message");
});
