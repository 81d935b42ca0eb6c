/*
 * Compares the main thread's work for opening the list of projects with that for the list of
 * sessions, given 190 added entries of each. `costOfOpening` goes from the menu to the list and
 * back several times, and `tasksDuring` supplies the task times that it adds up.
 */
import { mara } from "@local-service/accounts/people";
import type { Page } from "@playwright/test";
import { withApp } from "./appPage";
import { type Figure, middle } from "./figure";
import { tasksDuring } from "./mainThread";

const LISTED = 190;
const ROUNDS = 5;

/** The work of opening a page from the menu, until its list has all rows that it begins with. */
async function costOfOpening(page: Page, name: RegExp, shown: string): Promise<number> {
  const costs: number[] = [];
  // Runs six times for five costs, since round 0 only warms up.
  for (let round = 0; round <= ROUNDS; round++) {
    await page.getByRole("button", { name: "Menu" }).click();
    const entry = page.getByRole("button", { name });
    await entry.waitFor();
    // Lets the work of opening the menu die down before the trace begins.
    await page.waitForTimeout(500);
    const tasks = await tasksDuring(page, async () => {
      await entry.click();
      await page.getByText(shown).last().waitFor();
      // Leaves time for tasks that follow the first rows. The wait itself adds little to the cost,
      // as only the durations of tasks are summed.
      await page.waitForTimeout(1500);
    });
    if (round > 0) costs.push(tasks.reduce((sum, ms) => sum + ms, 0));
    await page.goBack();
  }
  return middle(costs);
}

export const openingProjects: Figure = {
  name: `work for opening ${LISTED} projects`,
  baseline: "for opening as many sessions",
  unit: "ms",
  mostTimes: 2,
  measure: () =>
    withApp([{ title: "A session", events: 10 }], async ({ page, service }) => {
      const before = service.clock.wall() - 6 * 3_600_000;
      for (let at = 0; at < LISTED; at++) {
        const project_id = `prj_${at}`;
        service.projects.add(mara.user_id, { project_id, name: `Project ${at}` });
        // Each session is a second older than the one before, so the order is fixed: Session 0 is
        // the newest, six hours back, and Session 189 is 189 seconds older.
        const created_at = new Date(before - at * 1000).toISOString();
        const title = `Session ${at}`;
        const fields = { session_id: `ses_${at}`, project_id, title, state: "idle", created_at };
        service.sessions.add(mara.user_id, fields);
      }
      await page.goto(new URL("/", page.url()).href);
      const value = await costOfOpening(page, /^Projects/, "Project 0");
      return { value, baseline: await costOfOpening(page, /^Sessions/, "Session 0") };
    }),
};
