import { createLocalService } from "@local-service/createLocalService";
import type { Browser } from "@playwright/test";
import { serveBuild } from "../e2e/serveApp";
import { withBuiltApp } from "../e2e/withBuiltApp";
import { builtApp, exportWeb } from "./builtApp";
import { type Figure, middle } from "./figure";

const ROUNDS = 13;

export const firstScreen: Figure = {
  name: "the first screen in a browser, the login",
  baseline: "an empty Expo page",
  unit: "ms",
  mostTimes: 4,
  async measure() {
    await builtApp();
    const empty = await serveBuild(await exportWeb("bench/emptyPage", "corvane-empty"));
    try {
      return await withBuiltApp(createLocalService(), async (browser, url) => {
        const times = { value: [] as number[], baseline: [] as number[] };
        for (let round = 0; round < ROUNDS; round++) {
          times.value.push(await timeToShow(browser, url, "Continue with Corvane"));
          times.baseline.push(await timeToShow(browser, empty.url, "Empty"));
        }
        return { value: middle(times.value), baseline: middle(times.baseline) };
      });
    } finally {
      empty.close();
    }
  },
};

/** From the address to the frame that shows the words, in a browser that has been nowhere yet. */
async function timeToShow(browser: Browser, url: string, words: string): Promise<number> {
  const context = await browser.newContext({
    viewport: { width: 412, height: 915 },
    locale: "en-US",
  });
  const page = await context.newPage();
  // What compiles these files marks functions with this helper, which a page doesn't have.
  await page.addInitScript("globalThis.__name = (made) => made");
  await page.addInitScript((text) => {
    const look = () => {
      if (document.body?.textContent?.includes(text)) {
        requestAnimationFrame(() => performance.mark("shown"));
      } else requestAnimationFrame(look);
    };
    look();
  }, words);
  await page.goto(url);
  await page.waitForFunction(() => performance.getEntriesByName("shown").length > 0);
  const ms = await page.evaluate(() => performance.getEntriesByName("shown")[0]?.startTime ?? 0);
  await context.close();
  return ms;
}
