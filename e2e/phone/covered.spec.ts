import type { LayerRegistry } from "@/design/layers/layerRegistry";
import { expect, test } from "./journey";
import { KEYBOARD_TOP } from "./keyboard";
import { WINDOW } from "./layout";
import type { Phone } from "./phone";

const lowerEnd = async (phone: Phone, name: string) => {
  const { y, height } = phone.app.screen.frameOf(await phone.see(name));
  return y + height;
};

test("what is written stays above the keyboard, and the first press beside it counts", async ({
  phone,
}) => {
  await phone.tap(/^Continue with/);
  await phone.see("Recent");
  phone.app.emit("url", { url: "corvane://chat/ses_tides" });
  await phone.write("Message", "One more thing");
  await expect.poll(() => lowerEnd(phone, "Send")).toBeLessThanOrEqual(KEYBOARD_TOP);
  await phone.tap("config/station.json");
  await phone.see("Session changes");
});

test("a page that opens above a sheet leads back to it, and has its own messages", async ({
  phone,
  system,
}) => {
  await phone.tap(/^Continue with/);
  await phone.see("Recent");
  phone.app.emit("url", { url: "corvane://search" });
  await phone.see("Sessions, projects…");
  phone.app.emit("url", { url: "corvane://projects" });
  await phone.see("tide-clock");
  const { layerRegistry } = phone.exportsOf<{ layerRegistry: LayerRegistry }>(
    "src/design/layers/layerRegistry.ts",
  );
  // An iPhone lays it over the whole app, the messages of its root included.
  const layer = system === "ios" ? expect.stringMatching(/^Projects/) : null;
  await expect.poll(layerRegistry.getTopLayer).toEqual(layer);
  if (system === "ios") await phone.tap("Back");
  else phone.back();
  await phone.see("Sessions, projects…");
});

test("a sheet that opens at 0.6 of the window shows its buttons", async ({ phone, system }) => {
  // An iPhone makes the sheet itself smaller, which the pretend one doesn't.
  test.skip(system === "ios");
  await phone.tap(/^Continue with/);
  await phone.tap("Ask or start a task…");
  await expect.poll(() => lowerEnd(phone, "Start")).toBeLessThanOrEqual(0.6 * WINDOW.height);
});
