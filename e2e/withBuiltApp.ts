import { listen } from "@local-service/listen";
import type { LocalService } from "@local-service/localService";
import { type Browser, chromium } from "@playwright/test";
import { findBrowser } from "../scripts/browser.mjs";
import { serveApp } from "./serveApp";

/** Opens the built app's service and a browser for scripts outside the test runner, and closes both after `use`. */
export async function withBuiltApp<T>(
  service: LocalService,
  use: (browser: Browser, url: string) => Promise<T>,
): Promise<T> {
  const door = await listen(service, 0);
  const app = await serveApp(door.url);
  const browser = await chromium.launch({
    executablePath: findBrowser(),
    // As users' browsers do.
    ignoreDefaultArgs: ["--hide-scrollbars"],
    // A browser that is driven keeps the place of each error. It would read the whole bundle a second
    // time for the first one, which users’ browsers never do.
    args: ["--js-flags=--no-enable-lazy-source-positions"],
  });
  try {
    return await use(browser, app.url);
  } finally {
    await browser.close();
    app.close();
    await door.close();
  }
}
