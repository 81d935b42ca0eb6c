/**
 * Draws the design showcase in every skin, family and mode, for people to look at:
 * `npx tsx scripts/showcasePictures.ts <folder>`. It takes the web build in `dist`, so build first.
 */
import { join } from "node:path";
import { listen } from "@local-service/listen";
import { createLocalService } from "@local-service/localService";
import { chromium, type Page } from "@playwright/test";
import { serveApp } from "../e2e/serveApp";
import { signIn } from "../e2e/signIn";
import { findBrowser } from "./browser.mjs";

const SKINS = ["iOS", "Android"];
const FAMILIES = ["Midnight", "Sand", "Iris"];
const MODES = { light: "浅色", dark: "深色" };

async function draw(folder: string) {
  const service = await listen(createLocalService({ scenario: "busy", pace: 1 }), 0);
  const app = await serveApp(service.url);
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const page = await browser.newPage({
    viewport: { width: 412, height: 915 },
    deviceScaleFactor: 2,
  });
  await page.goto(app.url);
  await signIn(page);
  await page.getByText("Welcome").waitFor({ state: "hidden" });
  await page.goto(`${app.url}/design-system`);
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
  await browser.close();
  app.close();
  await service.close();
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
if (folder) void draw(folder);
else console.error("Name the folder for the pictures.");
