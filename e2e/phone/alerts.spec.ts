import { agentAtWorkEnded } from "../agentAtWork";
import { expect, test } from "./journey";

test("what shows by itself is said, once, however often it is drawn", async ({
  phone,
  service,
}) => {
  const { device } = phone;
  const { announced } = device;
  device.notifications.allowed = true;
  const jonas = service.accounts.find("usr_jonas");
  if (jonas) jonas.admitted = false;
  device.person = "usr_jonas";
  await phone.tap(/^Continue with/);
  const refusal = "This account doesn’t have Corvane Cloud access.";
  await phone.see(refusal);
  await expect.poll(() => announced).toEqual([refusal]);

  await agentAtWorkEnded(service);
  device.person = "usr_mara";
  await phone.signIn();
  phone.open("chat/ses_tides");
  await phone.tap("Copy");
  await phone.see("Copied");
  await phone.until(() => service.hub.acks.has("ses_tides"), "the live connection");
  service.notifications.raise("usr_mara", { kind: "question", name: "One" });
  await phone.see("Dismiss notification");
  // Either is drawn anew when another layer comes to the top.
  phone.open("search");
  await phone.see("Sessions, projects…");
  await phone.see("Dismiss notification");
  expect(announced).toEqual([refusal, "Copied", "One\nHas a question for you."]);
});
