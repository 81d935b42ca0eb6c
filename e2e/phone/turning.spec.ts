import { expect, test } from "./journey";

test("only a picture turns with the phone, and lies on black between the system’s signs", async ({
  phone,
  system,
}) => {
  const orientations = () => {
    const views = [...phone.app.screen.tree.all()];
    return new Set(views.flatMap(({ props }) => props.screenOrientation ?? []));
  };
  await phone.signIn();
  phone.open("chat/ses_swap");
  await phone.see("Message");
  expect([...orientations()]).toEqual(["portrait_up"]);
  const signs = () => phone.statusBar;
  await expect.poll(signs).toBe("dark-content");
  await phone.tap("print.png");
  await expect.poll(signs).toBe("light-content");
  if (system === "android") await expect.poll(() => phone.device.buttons).toBe("light");
  await expect.poll(() => orientations().has("default")).toBe(true);
  await phone.tap("Close");
  await expect.poll(() => [...orientations()]).toEqual(["portrait_up"]);
  await expect.poll(signs).toBe("dark-content");
});
