import { expect, test } from "./journey";
import { KEYBOARD_TOP } from "./keyboard";

test("a slash command is picked, and a question is asked beside the task", async ({ phone }) => {
  await phone.signIn();
  phone.open("chat/ses_tides");
  await phone.write("Message", "/rev");
  await phone.tap(/^\/review/);
  await expect.poll(() => phone.find("Message")?.props.text).toBe("/review ");

  await phone.tap("Task summary");
  await phone.tap("Side chat");
  await phone.write("Side chat message", "What is left?");
  const barEnd = async () => {
    const { y, height } = phone.app.screen.frameOf(await phone.see("Send side chat"));
    return y + height;
  };
  await expect.poll(barEnd).toBeLessThanOrEqual(KEYBOARD_TOP);
  await phone.tap("Send side chat");
  await phone.see(/has written this beforehand/);
  await phone.see("Send side chat");
});

test("an answer of the assistant leads to a page, also when it is pressed while it grows", async ({
  phone,
}) => {
  phone.device.window = { width: 360, height: 640 };
  phone.start();
  await phone.signIn();
  await phone.tap("Menu");
  await phone.tap("Assistant");
  await phone.write("Ask the assistant", "Why did a schedule pause?");
  await phone.tap("Send");
  await phone.pressDuring(await phone.see("Open Schedules"), async () => {
    const conversation = phone.shown().findLast(({ type }) => type === "RCTScrollView");
    // It moves by itself.
    if (conversation) phone.app.screen.scroll(conversation, 1);
  });
  await phone.see("Look for dead links");
});
