import type { Page } from "@playwright/test";
import { button, message } from "./controls";
import { expect, test } from "./journey";
import { openSettings, signIn } from "./signIn";

type Factory = (...args: unknown[]) => void;

/** Runs in the page before the bundle, and notes what each of Metro's modules exports once it has run. */
function noteExports() {
  const exported = new Set<string>();
  let define: Factory = () => {};
  const noting = (factory: Factory, ...rest: unknown[]) => {
    const run: Factory = (...args) => {
      factory(...args);
      // Metro calls a module with: global, require, two import helpers, module, exports.
      for (const name of Object.keys(args[5] ?? {})) exported.add(name);
    };
    define(run, ...rest);
  };
  Object.assign(globalThis, { exported });
  Object.defineProperty(globalThis, "__d", {
    get: () => noting,
    set: (metros: Factory) => {
      define = metros;
    },
  });
}

const exportsSoFar = (page: Page) => page.evaluate<string[]>("[...exported]");

/** Screens are named for what they are. */
const screensSoFar = async (page: Page) =>
  (await exportsSoFar(page)).filter((name) => /^(?!With)[A-Z]\w+(Screen|Sheet)$/.test(name));

test("a screen's code runs when the screen is first opened", async ({ page }) => {
  await page.addInitScript(noteExports);
  await page.goto("/");
  await expect(button(page, "Continue with Corvane")).toBeVisible();
  expect(await screensSoFar(page)).toEqual(["LoginScreen"]);
  // It has to know the window's height from before any keyboard.
  expect(await exportsSoFar(page)).toContain("useKeyboardShown");

  await signIn(page);
  await openSettings(page);
  await button(page, "Close").click();
  expect(await screensSoFar(page)).toEqual(["LoginScreen", "HomeScreen", "SettingsScreen"]);
  expect(await exportsSoFar(page)).not.toContain("Timeline");

  await page.getByRole("button", { name: "Publish the March newsletter" }).first().click();
  await expect(message(page)).toBeVisible();
  expect((await screensSoFar(page)).slice(3)).toEqual(["ChatScreen"]);
  expect(await exportsSoFar(page)).toContain("Timeline");
});
