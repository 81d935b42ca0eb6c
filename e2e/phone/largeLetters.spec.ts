import { expect, test } from "./journey";
import { illegible } from "./legible";

test("on a small phone with letters of twice the size home, an approval and a new session can be read and used", async ({
  phone,
}) => {
  phone.device.window = { width: 360, height: 640 };
  phone.device.fontScale = 2;
  phone.start();
  await phone.signIn();
  await phone.see("Recent");
  await phone.atRest();
  expect.soft(illegible(phone), "home").toEqual([]);

  await phone.tap("Menu");
  await phone.see("Recents");
  await phone.atRest();
  expect.soft(illegible(phone), "the menu").toEqual([]);
  phone.back();

  phone.open("new");
  await phone.see("What should we work on?");
  await phone.atRest();
  expect.soft(illegible(phone), "a new session").toEqual([]);
  phone.back();

  await phone.tap("Publish the March newsletter");
  await phone.see("Approve");
  await phone.atRest();
  expect.soft(illegible(phone), "an approval").toEqual([]);
  await phone.tap("Approve");
  await phone.until(() => !phone.find("Approve"), "the end of the approval");
});
