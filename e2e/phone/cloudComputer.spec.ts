import { expect, test } from "./journey";
import { KEYBOARD_TOP } from "./keyboard";
import { livePage, showDesktop } from "./livePage";
import { openScreen } from "./openScreen";

test("the live page streams while somebody sees it, and on while somebody is in control", async ({
  phone,
}) => {
  await phone.signIn();
  const comesAndGoes = async (away: () => void, back: () => void) => {
    await phone.until(() => livePage(phone), "the live page");
    away();
    await phone.until(() => !livePage(phone), "the end of the live page");
    back();
  };
  for (const name of ["Live", "LiveSheet"] as const) {
    openScreen(phone, name, undefined);
    await comesAndGoes(
      () => phone.leave(),
      () => phone.comeBack(),
    );
    await comesAndGoes(
      () => phone.open("projects"),
      () => phone.back(),
    );
    await phone.until(() => livePage(phone), "the live page");
    phone.back();
    await phone.see("Menu");
  }

  openScreen(phone, "Live", { mode: "control" });
  await phone.see(/^You’re in control/);
  const page = await phone.until(() => livePage(phone), "the live page");
  phone.leave();
  await phone.atRest();
  phone.open("projects");
  await phone.see("tide-clock");
  expect(livePage(phone)?.tag).toBe(page.tag);
});

test("the sheet of the cloud computer gives way to the whole screen; going back ends control", async ({
  phone,
  service,
}) => {
  const computer = service.computers.of("usr_mara");
  await phone.signIn();
  openScreen(phone, "LiveSheet", { sessionId: "ses_newsletter" });
  await phone.see("Working on Publish the March newsletter");
  await phone.tap("Watch");
  await phone.see("Agent operating");
  await phone.tap("Close");
  await phone.see("Menu");

  openScreen(phone, "Live", { mode: "control" });
  await phone.see(/^You’re in control/);
  expect(computer.controller).toBeDefined();
  expect(phone.device.keptOnBy.size).toBe(0);
  showDesktop(phone, await phone.until(() => livePage(phone), "the live page"));
  await phone.until(() => phone.device.keptOnBy.size === 1, "a screen that stays on");
  phone.back();
  await phone.see("Menu");
  await phone.until(() => !computer.controller, "nobody in control");
  await phone.until(() => phone.device.keptOnBy.size === 0, "a screen that may go dark");
});

test("whoever writes on the desktop still sees its buttons", async ({ phone }) => {
  await phone.signIn();
  openScreen(phone, "Live", { mode: "control" });
  const { screen } = phone.app;
  screen.keyboard.focus(await phone.until(() => livePage(phone), "the live page"));
  const lowerEnd = async () => {
    const { y, height } = screen.placeOf(await phone.see("Reconnect"));
    return y + height;
  };
  await expect.poll(lowerEnd).toBeLessThan(KEYBOARD_TOP);
});

test("whoever loses control goes on watching the middle of the desktop", async ({
  phone,
  service,
}) => {
  const { screen } = phone.app;
  const { onCommand } = screen.tree;
  /** What would be out of sight on the left and on the right: Android scrolls before it lays out anew. */
  let hidden: number[] = [];
  screen.tree.onCommand = (node, name, args) => {
    const content = node.children.at(-1);
    if (name === "scrollTo" && content) {
      const room = screen.frameOf(content).width - screen.frameOf(node).width;
      const x = Math.max(0, Math.min(Number(args[0]), room));
      hidden = [Math.round(x), Math.round(room - x)];
    }
    onCommand(node, name, args);
  };
  const isInTheMiddle = () => hidden[0] === hidden[1] && Number(hidden[0]) > 0;
  await phone.signIn();
  openScreen(phone, "Live", { mode: "control" });
  await phone.see(/^You’re in control/);
  service.computers.of("usr_mara").takeControl("another device");
  await phone.see("Take over");
  await expect.poll(isInTheMiddle).toBe(true);
});
