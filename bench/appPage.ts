import { mara } from "@local-service/accounts/people";
import { say } from "@local-service/agent/steps";
import type { Chapter } from "@local-service/agent/story";
import { createLocalService } from "@local-service/createLocalService";
import type { LocalService } from "@local-service/localService";
import type { ServiceSession } from "@local-service/sessions/serviceSession";
import {
  brokenLamp,
  gardenPlan,
  meetingNotes,
  namesForCat,
} from "@local-service/sessions/stories/shortTasks";
import { tideClock } from "@local-service/sessions/stories/tideClock";
import { tellStory } from "@local-service/sessions/tellStory";
import type { Page } from "@playwright/test";
import { signIn } from "../e2e/signIn";
import { withBuiltApp } from "../e2e/withBuiltApp";
import { builtApp } from "./builtApp";

/** The built app in a browser, signed in and at its list of sessions, with a service of its own. */
export type AppPage = { page: Page; service: LocalService };

export async function withApp<T>(
  sessions: readonly { title: string; events: number }[],
  measure: (app: AppPage & { sessions: ServiceSession[] }) => Promise<T>,
): Promise<T> {
  await builtApp();
  const service = createLocalService();
  const told = sessions.map(({ title, events }) => tell(service, title, events));
  return withBuiltApp(service, async (browser, url) => {
    const page = await browser.newPage({ viewport: { width: 412, height: 915 }, locale: "en-US" });
    // What compiles these files marks functions with this helper, which a page doesn't have.
    await page.addInitScript("globalThis.__name = (made) => made");
    await page.goto(url);
    await signIn(page);
    await page.getByRole("button", { name: "Menu" }).waitFor();
    await page.goto(`${url}/sessions`);
    await page
      .getByText(sessions[0]?.title ?? "")
      .last()
      .waitFor();
    return measure({ page, service, sessions: told });
  });
}

/** What the agent said last in each session. */
export const NEWEST = "All of it is done now.";

const CHAPTERS = [tideClock, brokenLamp, gardenPlan, meetingNotes, namesForCat].flat();
const LAST: Chapter = { text: "Are you through?", script: [say(NEWEST)] };

/** A session with about as many events. The same tasks come again and again, whatever its length. */
function tell(service: LocalService, title: string, events: number): ServiceSession {
  const session_id = `ses_${title.replaceAll(" ", "_")}`;
  const session = tellStory(service, mara, [], 0, { session_id, title });
  let time = service.clock.wall() - events * 60_000;
  for (let at = 0; session.log.lastSeq < events; at++) {
    const chapter = CHAPTERS[at % CHAPTERS.length] ?? LAST;
    time = service.agent.recall(session, time, chapter);
  }
  service.agent.recall(session, time, LAST);
  return session;
}
