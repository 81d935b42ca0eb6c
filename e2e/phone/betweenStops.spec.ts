import { agentAtWorkEnded } from "../agentAtWork";
import { expect, test } from "./journey";

const MINUTE = 60_000;
const TITLE = "Publish the March newsletter";

test("between two stops a push leads to what waits, and what is answered and written there goes out once", async ({
  phone,
  service,
}) => {
  const { device } = phone;
  const { notifications } = device;
  const unread = () => service.notifications.unread("usr_mara").length;
  const rightBadge = () => phone.until(() => notifications.badge === unread(), "the right badge");
  const sleep = async () => {
    await phone.sleep(MINUTE);
    service.hub.closeAll(1011);
  };
  notifications.allowed = true;
  await phone.signIn();
  await agentAtWorkEnded(service);
  await rightBadge();
  device.lineMs = 300;

  await sleep();
  const about = { kind: "approval", ref: "session:ses_newsletter", name: TITLE } as const;
  const notice = service.notifications.raise("usr_mara", about);
  // The push brings it along.
  notifications.badge = unread();
  phone.pressNotification("ses_newsletter", notice);
  await phone.tap("Approve");
  await phone.see("Allowed once");
  await rightBadge();

  const thanks = "And thank the printers.";
  service.trouble.call({ operation: "session.SendMessage", cut: true, afterEffect: true });
  await phone.write("Message", thanks);
  await phone.tap(/^(Send|Queue)$/);
  await sleep();
  phone.comeBack();
  const { log } = service.sessions.get("usr_mara", "ses_newsletter");
  const sent = () => log.after(0).filter(({ payload }) => payload.text === thanks).length;
  await phone.until(() => sent() > 0 && !phone.find("Sending…"), "the message");
  await phone.see("Send");
  await rightBadge();
  expect(sent()).toBe(1);
  const told = device.announced.filter((text) => text.startsWith(TITLE));
  expect(told, "by a banner, of the chat in sight").toEqual([]);

  await phone.atRest();
  await sleep();
  // A push has come, and its notice was read on another device.
  notifications.badge = unread() + 1;
  phone.comeBack();
  await rightBadge();
});
