import { expect, test } from "./journey";

test("only a picture turns with the phone", async ({ phone }) => {
  const orientations = () => {
    const views = [...phone.app.screen.tree.all()];
    return new Set(views.flatMap(({ props }) => props.screenOrientation ?? []));
  };
  await phone.signIn();
  phone.open("chat/ses_swap");
  await phone.see("Message");
  expect([...orientations()]).toEqual(["portrait_up"]);
  await phone.tap("print.png");
  await expect.poll(() => orientations().has("default")).toBe(true);
  await phone.tap("Close");
  await expect.poll(() => [...orientations()]).toEqual(["portrait_up"]);
});
