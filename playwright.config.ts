import { availableParallelism } from "node:os";
import { defineConfig } from "@playwright/test";
import type { Options as PhoneOptions } from "./e2e/phone/journey";
import { findBrowser } from "./scripts/browser.mjs";

/** Journeys through the built apps, which `npm test` puts into `dist` and `dist-phone` first. */
export default defineConfig<PhoneOptions>({
  testDir: "e2e",
  // Each clears its own folder of results, so that they may run side by side.
  projects: [
    { name: "browser", testIgnore: "e2e/phone/**", outputDir: "test-results/browser" },
    ...(["android", "ios"] as const).map((system) => ({
      name: system,
      testDir: "e2e/phone",
      outputDir: `test-results/${system}`,
      use: { system },
      // A development build works a while at each screen.
      timeout: 240_000,
      // `npm test` runs them beside those in the browser, which take longer.
      workers: 1,
    })),
  ],
  fullyParallel: true,
  // A journey keeps more than one core busy: the page, the browser and the service all work.
  workers: Math.max(2, Math.round(availableParallelism() * 0.75)),
  reporter: "line",
  // Journeys judge what happens, not how fast: that is measured by `npm run bench`.
  timeout: 180_000,
  expect: { timeout: 30_000 },
  use: {
    // What can't be pressed by then never will be.
    actionTimeout: 60_000,
    viewport: { width: 412, height: 915 },
    locale: "en-US",
    timezoneId: "Europe/Berlin",
    launchOptions: {
      executablePath: findBrowser(),
      // Users' browsers block what opens without a press and show scrollbars, so the journeys' does too.
      ignoreDefaultArgs: ["--disable-popup-blocking", "--hide-scrollbars"],
      args: [
        "--disable-background-networking",
        "--disable-component-update",
        "--disable-sync",
        // A simulated microphone, which beeps.
        "--use-fake-device-for-media-stream",
        "--use-fake-ui-for-media-stream",
      ],
    },
    // A trace doubles the time that a page takes: `--trace on` records one where it is needed.
    screenshot: "only-on-failure",
  },
});
