import { expect, test } from "./journey";
import { KEYBOARD_TOP } from "./keyboard";
import { WINDOW } from "./layout";
import type { Phone } from "./phone";

const lowerEnd = async (phone: Phone, name: string) => {
  const { y, height } = phone.app.screen.frameOf(await phone.see(name));
  return y + height;
};

test("what is written stays above the keyboard", async ({ phone }) => {
  await phone.tap(/^Continue with/);
  await phone.see("Recent");
  phone.app.emit("url", { url: "corvane://chat/ses_tides" });
  await phone.write("Message", "One more thing");
  await expect.poll(() => lowerEnd(phone, "Send")).toBeLessThanOrEqual(KEYBOARD_TOP);
});

test("a sheet that opens at 0.6 of the window shows its buttons", async ({ phone, system }) => {
  // An iPhone makes the sheet itself smaller, which the pretend one doesn't.
  test.skip(system === "ios");
  await phone.tap(/^Continue with/);
  await phone.tap("Ask or start a task…");
  await expect.poll(() => lowerEnd(phone, "Start")).toBeLessThanOrEqual(0.6 * WINDOW.height);
});
