import { expect, test } from "./journey";

test("a chat is shared, copied from, given a new picture and forked, by the phone’s own views", async ({
  phone,
}) => {
  const { device } = phone;
  await phone.signIn();
  phone.open("chat/ses_tides");
  await phone.see(/Nothing is broken/);
  await phone.tap("Why the tide clock is late");
  await phone.tap("Share");
  await phone.until(() => device.shared.length > 0, "the sheet for sharing");
  expect(device.shared, "the address, once").toEqual([[expect.stringMatching(/^http/)]]);

  await phone.tap("Copy");
  await phone.until(() => device.clipboard, "the copy");
  await phone.tap("Attach");
  await phone.tap("Take Photo");
  await phone.see(/^IMG_\d{8}_\d{6}\.png$/);
  await phone.see("Ready");
  await phone.tap("Fork from here");
  await phone.answer("Fork");
  await phone.see(/^Branched from/);
});
