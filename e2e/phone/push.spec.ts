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
