/*
 * Sets up two figures about the live view of the cloud computer. `withComputer` gives both an app
 * whose user has an active plan. `opening` alternates the app's own way of opening with a bare
 * iframe, both under the same added delay, and compares the middle times. `snapshots` counts the
 * snapshot requests sent while the live picture is shown, then those sent on the computer's page.
 */
import { setTimeout as wait } from "node:timers/promises";
import { mara } from "@local-service/accounts/people";
import type { Page, Request } from "@playwright/test";
import { LIVE_BRIDGE_JS } from "@/workspace/computer/live/liveScripts";
import { type AppPage, withApp } from "./appPage";
import { type Figure, middle } from "./figure";

const ROUNDS = 11;
/** What a connection adds to each request. */
const DELAY_MS = 50;

const withComputer = <T>(measure: (app: AppPage) => Promise<T>) =>
  withApp([{ title: "A session", events: 10 }], async ({ page, service }) => {
    // The plan is bought and active before the page is loaded again, so whatever the app reads on
    // loading already includes it.
    const plan = service.plan.of(mara.user_id);
    plan.buy();
    plan.activate();
    await page.goto(new URL("/", page.url()).href);
    return measure({ page, service });
  });

async function delayRequests(page: Page): Promise<void> {
  await page.route("**", async (route) => {
    await wait(DELAY_MS);
    await route.continue();
  });
}

const openLive = (page: Page) => page.getByRole("button", { name: "Cloud computer" }).click();

/** From the press to the frame in which the app lets the desktop show. */
async function timeInApp(page: Page): Promise<number> {
  // Not awaited yet: the promise settles only after a click, so awaiting it before `openLive`
  // would hang.
  const shown = page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        // An event's `timeStamp` runs on the same clock as `performance.now()`, so the difference
        // also holds the time the click waited for its handlers.
        const begin = ({ timeStamp }: Event) => {
          const look = () => {
            const place = document.querySelector("iframe")?.parentElement;
            if (place && getComputedStyle(place).opacity === "1") {
              resolve(performance.now() - timeStamp);
            } else requestAnimationFrame(look);
          };
          look();
        };
        // In the capture phase on the window this runs ahead of handlers further down. With
        // `once`, the later press on Close starts no second measurement.
        addEventListener("click", begin, { once: true, capture: true });
      }),
  );
  await openLive(page);
  const ms = await shown;
  await page.getByRole("button", { name: "Close" }).click();
  // An iframe left over from this round would satisfy `look` at once in the next and give a time
  // near zero.
  await page.locator("iframe").waitFor({ state: "detached" });
  return ms;
}

/** From the call to the page's word that it has drawn. */
const timeInBareFrame = (page: Page, call: { address: string; token: string }) =>
  page.evaluate(
    async ({ address, token, name }) => {
      const start = performance.now();
      const headers = { Authorization: `Bearer ${token}`, "Content-Type": "application/json" };
      const body = JSON.stringify({ mode: "view" });
      const reply = await fetch(address, { method: "POST", headers, body });
      const frame = document.createElement("iframe");
      const drawn = new Promise<number>((resolve) => {
        // Listens before the frame is attached, so an early message isn't missed. Messages from
        // other windows, or of another kind, leave the listener in place.
        addEventListener("message", function hear({ source, data }) {
          if (source !== frame.contentWindow || data.kind !== "message") return;
          removeEventListener("message", hear);
          requestAnimationFrame(() => resolve(performance.now() - start));
        });
      });
      Object.assign(frame, { src: (await reply.json()).url, name, width: 794, height: 496 });
      document.body.append(frame);
      const ms = await drawn;
      frame.remove();
      return ms;
    },
    { ...call, name: LIVE_BRIDGE_JS },
  );

const opening: Figure = {
  name: `from the cloud button to the first live picture, with ${DELAY_MS} ms more for each request`,
  baseline: "a link and its page in a bare frame",
  unit: "ms",
  mostTimes: 2,
  measure: () =>
    withComputer(async ({ page, service }) => {
      // The wait is set up before the press, or the request could go out unnoticed. This first
      // opening also yields the address that the bare way calls later.
      const opened = page.waitForRequest(/desktop:open$/);
      await openLive(page);
      const address = (await opened).url();
      await page.getByRole("button", { name: "Close" }).click();
      // Starts only after the first opening, and from then on holds for both ways. The bare way
      // pays at least twice, for the POST and then for the frame's page: 2 × 50 = 100 ms.
      await delayRequests(page);
      const token = service.gateway.serviceToken(mara.user_id).access_token;
      const times = { value: [] as number[], baseline: [] as number[] };
      for (let round = 0; round < ROUNDS; round += 1) {
        times.value.push(await timeInApp(page));
        times.baseline.push(await timeInBareFrame(page, { address, token }));
      }
      return { value: middle(times.value), baseline: middle(times.baseline) };
    }),
};

/** Longer than from one snapshot to the next. */
const WATCHED_MS = 11_000;

async function countSnapshots(page: Page): Promise<number> {
  let count = 0;
  // Counts requests as they go out, whether or not they succeed. The function has a name because
  // `off` needs the same reference as `on`.
  const hear = (request: Request) => {
    if (request.url().includes("/desktop/snapshot")) count += 1;
  };
  page.on("request", hear);
  await wait(WATCHED_MS);
  page.off("request", hear);
  return count;
}

const snapshots: Figure = {
  name: `snapshots that are asked for in ${WATCHED_MS / 1000} s of a live picture`,
  baseline: "in as long on the computer’s own page",
  unit: "requests",
  most: 0,
  measure: () =>
    withComputer(async ({ page }) => {
      await openLive(page);
      await page.frameLocator("iframe").locator("canvas[style]").waitFor();
      // One may be on its way while the live view opens.
      await wait(1000);
      const value = await countSnapshots(page);
      // Leaving the page ends the live view first, so its requests can't mix with the second
      // count.
      await page.goto(new URL("/computer", page.url()).href);
      await page.getByRole("button", { name: "Watch" }).waitFor();
      return { value, baseline: await countSnapshots(page) };
    }),
};

export const liveViewFigures: readonly Figure[] = [opening, snapshots];
