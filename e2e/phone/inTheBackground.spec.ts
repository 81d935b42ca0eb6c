import { test } from "./journey";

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
