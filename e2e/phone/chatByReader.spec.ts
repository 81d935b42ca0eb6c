import { expect, test } from "./journey";
import { Reader } from "./reader";

test("a reader moves through the turns of a chat, and hears which one it is at", async ({
  phone,
}) => {
  await phone.signIn();
  phone.open("chat/ses_tides");
  const reader = new Reader(phone);
  await reader.press("button", "Conversation map");
  const slider = () =>
    phone.shown().find(({ props }) => props.accessibilityRole === "adjustable" && !props.role);
  const moved = async (actionName: string) => {
    const node = await phone.until(slider, "the slider");
    phone.app.screen.tree.fireByUser(node, "topAccessibilityAction", { actionName });
  };
  const heard = () => slider()?.props.accessibilityValue;
  await moved("decrement");
  await expect.poll(heard).toEqual({ text: "Turn 1 of 2" });
  await moved("increment");
  await expect.poll(heard).toEqual({ text: "Turn 2 of 2" });
  await moved("decrement");
  await phone.tap("Jump to this turn");
  await expect.poll(() => reader.place?.name).toMatch(/^The tide clock in the harbour/);
  expect(reader.place?.role).toBe("heading");
});

test("an answer’s table is read row by row, each cell after the name of its column", async ({
  phone,
}) => {
  await phone.signIn();
  phone.open("chat/ses_seeds");
  const reader = new Reader(phone);
  await reader.hear("heading", "The catalogue is ready to try");
  expect(reader.stops().map(({ name }) => name)).toContain("Beans and peas, Jars: 73");
});
