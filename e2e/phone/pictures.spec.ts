import { expect, test } from "./journey";

test("the picture in view is drawn with all its points, unless that would end the app", async ({
  phone,
  system,
}) => {
  const { device } = phone;
  const wholePictures = async (width: number, height: number) => {
    device.pictureSize = { width, height };
    phone.open("chat/ses_swap");
    await phone.tap("print.png");
    await phone.see("4 / 4");
    await phone.atRest();
    const count = phone.shown().filter(({ props }) => props.resizeMethod === "none").length;
    await phone.tap("Close");
    return count;
  };
  await phone.signIn();
  // An iPhone never draws them smaller.
  expect(await wholePictures(1280, 8000)).toBe(system === "ios" ? 0 : 1);
  expect(await wholePictures(5001, 5000)).toBe(0);
  expect(await wholePictures(640, 480)).toBe(0);
});
