import { mara } from "@local-service/accounts/people";
import { withApp } from "./appPage";
import type { Figure } from "./figure";
import { tasksDuring } from "./mainThread";

const LISTED = 1200;
/** The service lists no more of each project. */
const PER_PROJECT = 20;
const CHANGES = 20;
const CHAT = "A short session";

export const anotherSession: Figure = {
  name: `work for one change of another session, while a chat lies over a list of ${LISTED}`,
  baseline: "while the list shows",
  unit: "ms",
  mostTimes: 0.25,
  measure: () =>
    withApp([{ title: CHAT, events: 100 }], async ({ page, service }) => {
      const before = service.clock.wall() - 6 * 3_600_000;
      const [other] = Array.from({ length: LISTED }, (_, at) => {
        const project_id = `prj_${Math.floor(at / PER_PROJECT)}`;
        if (at % PER_PROJECT === 0)
          service.projects.add(mara.user_id, { project_id, name: "Many" });
        const created_at = new Date(before - at * 1000).toISOString();
        const fields = { session_id: `ses_${at}`, project_id, state: "idle", created_at };
        return service.sessions.add(mara.user_id, fields);
      });
      if (!other) throw new Error("There is no other session.");
      const costOfChange = async () => {
        await page.waitForTimeout(1500);
        const tasks = await tasksDuring(page, async () => {
          for (let change = 0; change < CHANGES; change++) {
            service.sessions.change(other, { state: change % 2 ? "idle" : "running" });
            await page.waitForTimeout(50);
          }
        });
        return tasks.reduce((sum, ms) => sum + ms, 0) / CHANGES;
      };
      await page.reload();
      await page.getByText(CHAT).last().waitFor();
      const baseline = await costOfChange();
      await page.getByText(CHAT).last().click();
      await page.getByRole("textbox").waitFor();
      return { value: await costOfChange(), baseline };
    }),
};
