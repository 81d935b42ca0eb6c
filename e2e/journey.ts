import { createLocalService } from "@local-service/createLocalService";
import { type Listening, listen } from "@local-service/listen";
import type { LocalService } from "@local-service/localService";
import type { ScenarioName } from "@local-service/scenarios";
import { test as base, expect } from "@playwright/test";
import { unmetWaits } from "./putOff";
import { type LoginMethod, type RecogniserName, serveApp } from "./serveApp";
import { whatItShowed } from "./whatItShowed";

type Options = {
  /** What the account holds when the journey begins. */
  scenario: ScenarioName;
  /** How long the agent takes; 1 is a human pace. */
  pace: number;
  /** How the site signs people in. */
  loginMethod: LoginMethod;
  /** What hears a dictation. */
  recogniser: RecogniserName;
};

type Fixtures = {
  /** The service that this journey's app talks to, for looking into it and for causing trouble. */
  service: LocalService;
  /**
   * A journey that makes the app throw adds a pattern here for each error that React will print. Each
   * must occur, and any other error still fails the journey.
   */
  expectedErrors: RegExp[];
  /** Nobody reaches the service from its beginning to its end. */
  outage: { begin(): void; end(): void };
};

/** A journey through the built app, with a local service of its own and no error in the console. */
export const test = base.extend<Options & Fixtures & { served: { url: string; door: Listening } }>({
  scenario: ["busy", { option: true }],
  pace: [0.02, { option: true }],
  loginMethod: ["browser", { option: true }],
  recogniser: ["scripted", { option: true }],
  service: async ({ scenario, pace }, use) => {
    await use(createLocalService({ scenario, pace }));
  },
  served: async ({ service, loginMethod, recogniser }, use) => {
    const door = await listen(service, 0);
    const app = await serveApp(door.url, loginMethod, recogniser);
    await use({ url: app.url, door });
    app.close();
    await door.close();
  },
  outage: async ({ served: { door } }, use) => {
    await use({ begin: door.goAway, end: door.back });
  },
  baseURL: async ({ served }, use) => {
    await use(served.url);
  },
  // biome-ignore lint/correctness/noEmptyPattern: Playwright reads a fixture's needs from this pattern.
  expectedErrors: async ({}, use) => {
    await use([]);
  },
  page: async ({ page, expectedErrors }, use, journey) => {
    const seen = new Set<RegExp>();
    const errors: string[] = [];
    page.on("pageerror", (error) => errors.push(String(error)));
    page.on("console", (message) => {
      // The browser itself reports each failed request, also those that a journey causes.
      const isRequest = /^(Failed to load resource|WebSocket connection to)/.test(message.text());
      if (message.type() !== "error" || isRequest) return;
      const expected = expectedErrors.find((pattern) => pattern.test(message.text()));
      if (expected) seen.add(expected);
      else errors.push(message.text());
    });
    await page.addInitScript(forgetWhatIsSaid);
    const describe = whatItShowed(page);
    await use(page);
    if (journey.errors.length > 0) console.log(`“${journey.title}” failed. ${await describe()}`);
    expect(errors, "errors in the browser's console").toEqual([]);
    expect(unmetWaits(page.context()), "stretched waits that the app doesn't have").toEqual([]);
    const missing = expectedErrors.filter((pattern) => !seen.has(pattern));
    expect(missing, "expected errors that didn't occur").toEqual([]);
  },
});

/**
 * The app keeps what a screen reader is to say in the page for a while, unseen. Journeys look for texts
 * that somebody sees, and would find those twice.
 */
function forgetWhatIsSaid() {
  new MutationObserver(() => {
    for (const line of document.querySelectorAll("body > [role=status] > p")) line.remove();
  }).observe(document, { childList: true, subtree: true });
}

export { expect };
