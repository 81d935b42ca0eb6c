/*
 * Measures how the usage page copes with a year of requests spread over many sessions, compared
 * with the same requests in few. `fillYear` puts the requests straight into the service and
 * returns the total, which is also how the chart is recognised on the page. One figure times the
 * way from the last reply to the finished chart, the other the main thread's work while a finger
 * moves over it. Each measurement starts from another time range, so choosing "All time" brings
 * the chart up anew.
 */
import { mara } from "@local-service/accounts/people";
import type { LocalService } from "@local-service/localService";
import type { Use } from "@local-service/usage/usage";
import type { Page } from "@playwright/test";
import { fmtTokens } from "@/common/format/quantities";
import { withApp } from "./appPage";
import { type Figure, middle } from "./figure";
import { tasksDuring } from "./mainThread";

const DAY = 24 * 60 * 60_000;
const MANY = 1000;
const FEW = 10;
/**
 * The same number for both sizes: 4 requests in each of 1000 sessions, or 400 in each of 10. Only
 * the spread differs.
 */
const REQUESTS = 4 * MANY;

/** A year of requests, by turns in so many sessions. Returns the year's total as the page writes it. */
function fillYear(service: LocalService, sessions: number): string {
  const now = service.clock.wall();
  service.usage.of(mara.user_id).all = Array.from({ length: REQUESTS }, (_, at): Use => {
    const session_id = `ses_${at % sessions}`;
    return { at: now - (at % 365) * DAY, session_id, model: "gpt-6", input_tokens: 1000 + at };
  });
  // The tokens run from 1000 to 4999, so the sum is 4000 × 5999 / 2 = 11,998,000, whatever the
  // number of sessions.
  return fmtTokens((REQUESTS * (1000 + 1000 + REQUESTS - 1)) / 2);
}

async function choose(page: Page, range: string): Promise<void> {
  await page.getByRole("button", { name: "Time range:" }).click();
  await page.getByRole("menuitem", { name: range }).click();
}

const withUsagePage = <T>(measure: (page: Page, service: LocalService) => Promise<T>) =>
  withApp([{ title: "A session", events: 10 }], async ({ page, service }) => {
    await page.goto(new URL("/settings/usage", page.url()).href);
    return measure(page, service);
  });

/** From the last reply to the frame that shows the year. */
async function timeToShow(page: Page, total: string): Promise<number> {
  // Not awaited yet: the page has to be watching, and older entries cleared, before the range is
  // chosen.
  const shown = page.evaluate(
    (chart) =>
      new Promise<number>((resolve) => {
        performance.clearResourceTimings();
        const { port1, port2 } = new MessageChannel();
        // A message posted from a frame callback is handled later, as a task of its own, so the
        // rest of the work in that callback's turn counts too. With replies ending at 120 and 150
        // ms and the message handled at 190, the result is 40.
        port1.onmessage = () => {
          const replies = performance.getEntriesByType("resource") as PerformanceResourceTiming[];
          const usage = replies.filter(({ name }) => name.includes("/v1/usage"));
          resolve(performance.now() - Math.max(...usage.map(({ responseEnd }) => responseEnd)));
        };
        const look = () => {
          if (document.querySelector(`[aria-label="${chart}"]`)) port2.postMessage("");
          else requestAnimationFrame(look);
        };
        requestAnimationFrame(look);
      }),
    `All time · ${total}`,
  );
  await choose(page, "All time");
  return shown;
}

const showing: Figure = {
  name: `from the replies to the page of a year’s usage in ${MANY} sessions`,
  baseline: `in ${FEW}`,
  unit: "ms",
  mostTimes: 2,
  measure: () =>
    withUsagePage(async (page, service) => {
      const times = new Map<number, number[]>([
        [MANY, []],
        [FEW, []],
      ]);
      for (let round = 0; round < 9; round++) {
        for (const [sessions, measured] of times) {
          const ms = await timeToShow(page, fillYear(service, sessions));
          // The first round compiles what the page runs.
          if (round > 0) measured.push(ms);
          // Both sizes have the same total and so the same label. If the year's chart were left
          // standing, the next measurement would find it at once.
          await choose(page, "Last 7 days");
          await page.locator('[aria-label^="Last 7 days ·"]').waitFor();
        }
      }
      return { value: middle(times.get(MANY) ?? []), baseline: middle(times.get(FEW) ?? []) };
    }),
};

const STEPS = 200;

/** What the page's main thread does for one step of a finger that goes to and fro over the chart. */
async function costOfStep(page: Page, total: string): Promise<number> {
  await timeToShow(page, total);
  const chart = page.getByRole("slider", { name: `All time · ${total}` });
  const { x = 0, y = 0, width = 0 } = (await chart.boundingBox()) ?? {};
  // Twelve spots, a thirteenth of the width apart: on a chart of 390 px they lie at 15, 45 and so
  // on up to 345, then the finger jumps back to 15.
  const touch = (step: number) => page.mouse.move(x + (((step % 12) + 0.5) / 13) * width, y + 30);
  // The finger is down before the counting starts, so the press itself isn't part of a step's
  // cost.
  await touch(0);
  await page.mouse.down();
  const tasks = await tasksDuring(page, async () => {
    for (let step = 1; step <= STEPS; step++) await touch(step);
  });
  await page.mouse.up();
  return tasks.reduce((sum, ms) => sum + ms, 0) / STEPS;
}

const picking: Figure = {
  name: `a step of the finger across the chart of a year’s usage in ${MANY} sessions`,
  baseline: `in ${FEW}`,
  unit: "ms",
  mostTimes: 1.5,
  measure: () =>
    withUsagePage(async (page, service) => {
      const costs: number[] = [];
      // The first only warms up.
      for (const sessions of [FEW, MANY, FEW]) {
        costs.push(await costOfStep(page, fillYear(service, sessions)));
        await choose(page, "Last 7 days");
      }
      // Index 1 is the run with 1000 sessions, index 2 the second run with 10.
      return { value: costs[1] ?? 0, baseline: costs[2] ?? 0 };
    }),
};

export const usageFigures: readonly Figure[] = [showing, picking];
