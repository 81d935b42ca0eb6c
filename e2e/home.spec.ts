import { mara } from "@local-service/accounts/people";
import { meetingNotes } from "@local-service/sessions/stories/shortTasks";
import { tellStory } from "@local-service/sessions/tellStory";
import type { Page } from "@playwright/test";
import { agentAtWorkEnded } from "./agentAtWork";
import { swipe } from "./controls";
import { listenTo } from "./ear";
import { expect, test } from "./journey";
import { leaveAndReturn } from "./putAway";
import { visit } from "./visit";

const TIDES = "Why the tide clock is late";
const INVOICES = "Move last year’s invoices to the new folder";

/** What the page has asked the service for so far. */
function watchCalls(page: Page): string[] {
  const calls: string[] = [];
  page.on("request", (request) => {
    const { pathname } = new URL(request.url());
    if (pathname.startsWith("/v1/") && request.method() !== "OPTIONS") calls.push(pathname);
  });
  return calls;
}

const row = (page: Page, title: string) => page.getByRole("button", { name: title });

test("home asks for each thing once, and shows by itself when an agent needs an answer", async ({
  page,
  service,
}) => {
  await agentAtWorkEnded(service);
  const calls = watchCalls(page);
  await visit(page, "/");
  await expect(page.getByText("4 need input")).toBeVisible();
  await expect(page.getByText("18.4M")).toBeVisible();
  await expect(page.getByRole("img", { name: "gpt-6 60%" })).toBeVisible();
  const commits = () => calls.filter((path) => path.endsWith("/commits")).length;
  await expect.poll(commits).toBe(8);
  // The socket tells nothing of what happened before it opened, so the sessions are asked for again.
  const others = () => calls.filter((path) => path !== "/v1/notifications").toSorted();
  await expect.poll(others).toEqual([...new Set(others()), "/v1/recent-sessions"].toSorted());
  expect(calls.length - others().length).toBeLessThanOrEqual(2);

  // The notice comes last, and whether it is to be shown is asked for.
  const noticed = page.waitForRequest(/notification-preferences/);
  service.agent.send(service.sessions.get(mara.user_id, "ses_tides"), { text: "Publish it" });
  await expect(page.getByText("5 need input")).toBeVisible();
  await expect(row(page, TIDES)).toContainText("Needs input");
  await noticed;

  calls.length = 0;
  await row(page, "5 need input").click();
  await expect(page.getByRole("heading", { name: "Sessions" })).toBeVisible();
  // While it is under way, nobody asks again.
  const answered = page.waitForEvent("requestfinished", (request) => /usage/.test(request.url()));
  await page.goBack();
  await expect.poll(others).toEqual(["/v1/usage"]);
  await answered;

  calls.length = 0;
  await leaveAndReturn(page);
  await expect.poll(() => calls).toContain("/v1/usage");
});

test("the last one that waits is a press away from home, and two from the chat of the one that started it", async ({
  page,
  service,
}) => {
  for (const id of ["ses_newsletter", "ses_fair", "ses_birds"]) {
    service.sessions.change(service.sessions.get(mara.user_id, id), { state: "idle" });
  }
  await visit(page, "/");
  await row(page, "1 needs input").dblclick();
  await expect(page).toHaveURL(/\/chat\/ses_colours$/);
  await page.getByRole("link", { name: /^Started from/ }).click();
  await row(page, "Sub-session · Choose the colours Needs input").dblclick();
  await row(page, "Choose the colours Waiting for you").click();
  await expect(page).toHaveURL(/\/chat\/ses_colours$/);
});

test("a task that has lost its device waits in every list, and its chat says once how it goes on", async ({
  page,
  service,
}) => {
  const session = service.sessions.get(mara.user_id, "ses_tides");
  const loseDevice = (auto_resume_on_reconnect?: boolean) => {
    const reason = "helper_offline";
    service.sessions.append(session, "status", { status: "turn_started" });
    service.sessions.append(session, "status", { status: "turn_stopped", reason });
    const pause = { state: "paused", pause_reason: reason, auto_resume_on_reconnect };
    service.sessions.change(session, pause);
  };
  const byItself = page.getByText(
    "The device running this task disconnected. This turn is paused and continues automatically when it reconnects.",
  );
  const byMessage = page.getByText(
    "The device running this task disconnected. Send a message to continue after it reconnects",
  );
  loseDevice();
  await visit(page, "/");
  await expect(row(page, "5 need input")).toBeVisible();
  await expect(row(page, TIDES)).toContainText("Needs input");
  await row(page, TIDES).click();
  await expect(byItself).toHaveCount(1);
  await expect(page.getByText("Task paused")).toHaveCount(0);

  // All lines of a chat agree, and none changes once the task has gone on.
  loseDevice(false);
  await expect(byMessage).toHaveCount(2);
  await expect(byItself).toHaveCount(0);
  service.sessions.change(session, { state: "running", pause_reason: undefined });
  await expect(page.getByRole("button", { name: "Stop" })).toBeVisible();
  await expect(byMessage).toHaveCount(2);
});

test("a session is renamed, pinned and archived, and stays when the service refuses", async ({
  page,
  service,
}) => {
  // The list shows a change before the service has it.
  const recordOf = (id: string) => service.sessions.get(mara.user_id, id).record;
  await visit(page, "/");
  await page.getByRole("link", { name: "See All" }).last().click();
  await row(page, TIDES).click({ delay: 700 });
  await page.getByRole("menuitem", { name: "Rename" }).click();
  await page.getByRole("textbox").fill("The late clock");
  await page.getByRole("button", { name: "Save" }).click();
  await expect(row(page, "The late clock")).toBeVisible();

  await swipe(page, row(page, "The late clock"));
  await page.getByRole("button", { name: "Pin", exact: true }).click();
  // Folding the pinned ones takes it away.
  await page.getByRole("button", { name: "Pinned" }).click();
  await expect(row(page, "The late clock")).toHaveCount(0);
  await expect.poll(() => recordOf("ses_tides").pinned).toBe(true);
  await page.reload();
  await expect(row(page, "The late clock")).toBeVisible();

  service.trouble.call({ operation: "session.Archive", code: "FORBIDDEN" });
  await swipe(page, row(page, INVOICES));
  await page.getByRole("button", { name: "Archive" }).click();
  await expect(page.getByRole("alert")).toHaveText("You don’t have permission to do this");
  await expect(row(page, INVOICES)).toBeVisible();
  await swipe(page, row(page, INVOICES));
  await page.getByRole("button", { name: "Archive" }).click();
  await expect(page.getByRole("alert")).toHaveText("Archived");
  await expect(row(page, INVOICES)).toHaveCount(0);
  await expect.poll(() => recordOf("ses_invoices").state).toBe("archived");
  await page.reload();
  await expect(row(page, "The late clock")).toBeVisible();
  await expect(row(page, INVOICES)).toHaveCount(0);
});

test("the search finds what no list has loaded", async ({ page, service }) => {
  for (let day = 1; day <= 25; day += 1) {
    const fields = { session_id: `ses_${day}`, project_id: "prj_garden", title: `Day ${day}` };
    tellStory(service, mara, meetingNotes, day * 24 * 60, fields);
  }
  const heard = await listenTo(page);
  await visit(page, "/");
  await page.getByRole("button", { name: "Search" }).click();
  const sheet = page.getByRole("dialog", { name: "Search" });
  await expect(sheet.getByText("Day 1", { exact: true })).toBeVisible();
  await expect(sheet.getByText("Day 25")).toHaveCount(0);
  await expect(sheet.getByRole("textbox")).toBeFocused();
  // The sheet doesn't know it until the service has answered.
  service.trouble.call({ operation: "session.ListRecentSessions", hold: true, times: 9 });
  await sheet.getByRole("textbox").fill("day 25");
  await expect(sheet.getByText("No sessions match “day 25”")).toBeVisible();
  await expect.poll(() => heard).toContain("No matches");
  service.trouble.clear();
  await sheet.getByText("Day 25", { exact: true }).click();
  await expect(page).toHaveURL(/\/chat\/ses_25$/);
});

test("a first load that failed isn't taken for an empty account", async ({ page, service }) => {
  service.trouble.call({ operation: "project.ListProjects", status: 500, times: 9 });
  service.trouble.call({ operation: "usage.Query", status: 500, times: 9 });
  await visit(page, "/");
  const retry = page.getByRole("button", { name: "Retry" });
  await expect(retry).toBeVisible();
  await expect(page.getByText(/all good|Starts counting/)).toHaveCount(0);
  await expect(page.getByText("—").first()).toBeVisible();
  service.trouble.clear();
  await retry.click();
  await expect(row(page, TIDES)).toBeVisible();
  await expect(retry).toHaveCount(0);
  await expect(page.getByText("18.4M")).toBeVisible();
});

test("nothing on home moves when today’s usage arrives", async ({ page, service }) => {
  service.trouble.call({ operation: "usage.Query", hold: true });
  await visit(page, "/");
  const projects = page.getByRole("heading", { name: "Projects" });
  await expect(page.getByText("seed-library")).toBeVisible();
  const before = await projects.boundingBox();
  service.trouble.release();
  await expect(page.getByText(/^Engaged/)).toBeVisible();
  expect(await projects.boundingBox()).toEqual(before);
});
