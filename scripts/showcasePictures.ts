/**
 * Draws the design showcase in every skin, family and mode, for people to look at:
 * `npx tsx scripts/showcasePictures.ts <folder>`. It takes the web build in `dist`, so build first.
 */
import { join } from "node:path";
import { createLocalService } from "@local-service/createLocalService";
import type { Browser, Page } from "@playwright/test";
import { signIn } from "../e2e/signIn";
import { withBuiltApp } from "../e2e/withBuiltApp";

const SKINS = ["iOS", "Android"];
const FAMILIES = ["Midnight", "Sand", "Iris"];
const MODES = { light: "浅色", dark: "深色" };

async function draw(folder: string, browser: Browser, url: string) {
  const page = await browser.newPage({
    viewport: { width: 412, height: 915 },
    deviceScaleFactor: 2,
  });
  await page.goto(url);
  await signIn(page);
  await page.getByText("Welcome").waitFor({ state: "hidden" });
  await page.goto(`${url}/design-system`);
  const choose = (name: string) => page.getByRole("radio", { name, exact: true }).first().click();
  for (const skin of SKINS) {
    for (const family of FAMILIES) {
      for (const [mode, label] of Object.entries(MODES)) {
        for (const name of [skin, family, label]) await choose(name);
        await showWhole(page);
        const file = `${skin}-${family}-${mode}.png`.toLowerCase();
        await page.screenshot({ path: join(folder, file), animations: "disabled" });
      }
    }
  }
}

/** The page scrolls within the window, so the window becomes as high as what it holds. */
async function showWhole(page: Page) {
  const height = await page.getByText("图标", { exact: true }).evaluate((element) => {
    let pane = element.parentElement;
    while (pane && getComputedStyle(pane).overflowY !== "auto") pane = pane.parentElement;
    return pane && window.innerHeight - pane.clientHeight + pane.scrollHeight;
  });
  if (height) await page.setViewportSize({ width: 412, height });
}

const folder = process.argv[2];
if (folder) {
  const service = createLocalService({ scenario: "busy", pace: 1 });
  void withBuiltApp(service, (browser, url) => draw(folder, browser, url));
} else {
  console.error("Name the folder for the pictures.");
}
