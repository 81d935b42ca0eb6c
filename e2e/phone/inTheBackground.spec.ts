import { expect, test } from "./journey";

test("somebody looks at the app while they sign in, and is signed in all the same", async ({
  phone,
}) => {
  const { device } = phone;
  device.signsInLater = true;
  await phone.tap(/^Continue with/);
  const finish = await phone.until(() => device.finishSignIn, "the sign-in page");
  phone.comeBack();
  await phone.atRest();
  phone.leave();
  finish();
  await phone.see("Menu");
});

test("an upload that is cut off goes on once a notification has led back to the app", async ({
  phone,
  service,
}) => {
  const { device } = phone;
  device.documents = [{ name: "frogs.txt", type: "text/plain", bytes: Buffer.from("many\n") }];
  await phone.signIn();
  phone.open("projects");
  await phone.tap("New project");
  service.trouble.call({ operation: "storage.Part1", hold: true, cut: true });
  await phone.tap("Upload a folder");
  await phone.until(() => service.trouble.holding > 0, "the upload");
  expect(device.keptOnBy.size, "what keeps the screen on").toBe(1);

  phone.leave();
  service.trouble.release();
  await phone.atRest();
  phone.pressNotification("ses_tides");
  await phone.see(/Nothing is broken/);
  phone.back();
  await phone.see("Set up environment");
  expect(device.keptOnBy.size).toBe(0);
});

test("a menu closes when a notification or a link leads elsewhere, and opens again", async ({
  phone,
}) => {
  await phone.signIn();
  phone.open("chat/ses_swap");
  await phone.tap("Attach");
  await phone.see("Photo Library");
  phone.leave();
  phone.pressNotification("ses_tides");
  await phone.see(/Nothing is broken/);

  await phone.tap("Attach");
  await phone.see("Photo Library");
  phone.open("projects");
  await phone.see("tide-clock");
  phone.back();
  await phone.tap("Attach");
  await phone.see("Photo Library");
});
