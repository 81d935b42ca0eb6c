import type { RouteName, RouteParams } from "@/common/navigation/routeNames";
import type { rootNavigation } from "@/shell/navigation/rootNavigation";
import { expect, test } from "./journey";
import type { Phone } from "./phone";

function open<Name extends RouteName>(phone: Phone, name: Name, params: RouteParams[Name]): void {
  const { rootNavigation: navigation } = phone.exportsOf<{
    rootNavigation: typeof rootNavigation;
  }>("src/shell/navigation/rootNavigation.ts");
  phone.app.engine.call(() => navigation.dispatch({ type: "NAVIGATE", payload: { name, params } }));
}

test("the sheet of the cloud computer gives way to the whole screen; going back ends control", async ({
  phone,
  service,
}) => {
  const computer = service.computers.of("usr_mara");
  await phone.signIn();
  open(phone, "LiveSheet", { sessionId: "ses_newsletter" });
  await phone.see("Working on Publish the March newsletter");
  await phone.tap("Watch");
  await phone.see("Agent operating");
  await phone.tap("Close");
  await phone.see("Menu");

  open(phone, "Live", { mode: "control" });
  await phone.see(/^You’re in control/);
  expect(computer.controller).toBeDefined();
  expect(phone.device.keptOnBy.size).toBe(0);
  const page = await phone.until(
    () => phone.shown().find(({ type }) => type === "RNCWebView"),
    "the live page",
  );
  // As the page says once it has a picture.
  const data = JSON.stringify({ wb: "live", state: "frame" });
  const { uri: url } = page.props.newSource as { uri: string };
  phone.app.screen.tree.fireByUser(page, "topMessage", { data, url });
  await phone.until(() => phone.device.keptOnBy.size === 1, "a screen that stays on");
  phone.back();
  await phone.see("Menu");
  await phone.until(() => !computer.controller, "nobody in control");
  await phone.until(() => phone.device.keptOnBy.size === 0, "a screen that may go dark");
});
