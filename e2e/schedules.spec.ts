import type { LocalService } from "@local-service/localService";
import type { Page } from "@playwright/test";
import { answer, button, closing } from "./controls";
import { expect, test } from "./journey";
import { visit } from "./visit";

const MARA = "usr_mara";

const taskNamed = (service: LocalService, name: string) =>
  service.schedules.of(MARA).all.find((task) => task.name === name);

const row = (page: Page, name: string) =>
  page
    .locator("div")
    .filter({ has: page.getByText(name, { exact: true }) })
    .filter({ has: page.getByRole("switch") })
    .last();

/** Opens the list from the drawer, which says how many are on. */
async function openSchedules(page: Page, on: number): Promise<void> {
  await button(page, "Menu").click();
  await expect(page.getByText(`${on} on`)).toBeVisible();
  await page.getByRole("button", { name: /^Schedules/ }).click();
}

async function expectOn(page: Page, on: number): Promise<void> {
  await button(page, "Back").click();
  await openSchedules(page, on);
}

/** The browser is in Berlin, as the service's own schedules are here. */
test.use({ timezoneId: "Europe/Berlin" });

test("a schedule is made, paused, resumed, changed and deleted", async ({ page, service }) => {
  await visit(page, "/");
  const on = service.schedules.of(MARA).all.filter(({ enabled }) => enabled).length;
  await openSchedules(page, on);

  await button(page, "New schedule").click();
  await expect(button(page, "Create")).toBeDisabled();
  await page.getByRole("textbox", { name: "Name" }).fill("  Air the seed room ");
  await page.getByRole("textbox", { name: "Instruction" }).fill("Remind me to open the window.");
  await page.getByRole("button", { name: "tide-clock" }).or(button(page, "seed-library")).click();
  await page.getByRole("radio", { name: "school-garden" }).click();
  await page.getByRole("radio", { name: "Weekdays" }).click();
  await button(page, "Time of day: 09:00").click();
  await page.getByRole("textbox", { name: "Hour" }).fill("27");
  await button(page, "OK").click();
  await page.getByRole("textbox", { name: "Hour" }).fill("7");
  await page.getByRole("textbox", { name: "Minute" }).fill("5");
  await page.keyboard.press("Enter");
  await expect(button(page, "Time of day: 07:05")).toBeVisible();
  const lost = { cut: true, afterEffect: true, times: 2 };
  service.trouble.call({ operation: "schedule.UpsertSchedule", ...lost });
  await button(page, "Create").dblclick();

  const made = row(page, "Air the seed room");
  await expect(made).toContainText("Weekdays 07:05");
  expect(taskNamed(service, "Air the seed room")).toMatchObject({
    project_id: "prj_garden",
    cron: "5 7 * * 1-5",
    timezone: "Europe/Berlin",
    spec: { prompt: "Remind me to open the window.", notify_on: ["failed"] },
  });
  await expectOn(page, on + 1);

  await page.getByRole("switch", { name: "Active, Air the seed room" }).click();
  await expect(page.getByText("Paused", { exact: true })).toBeVisible();
  await expect(made).not.toContainText("Next run");
  expect(taskNamed(service, "Air the seed room")?.enabled).toBe(false);
  await expectOn(page, on);
  service.trouble.call({ operation: "schedule.Toggle", code: "FORBIDDEN" });
  await made.getByRole("switch").click();
  await expect(page.getByText(/permission|allowed/i).last()).toBeVisible();
  await expect(made.getByRole("switch")).not.toBeChecked();
  await made.getByRole("switch").click();
  await expect(made).toContainText("Next run");

  await page.getByText("Air the seed room").click();
  service.trouble.call({ operation: "schedule.UpsertSchedule", status: 503, times: 9 });
  await page.getByRole("textbox", { name: "Name" }).fill("Air both rooms");
  await button(page, "Save").click();
  await expect(button(page, "Save")).toBeEnabled();
  service.trouble.clear();
  await expect(page.getByRole("textbox", { name: "Name" })).toHaveValue("Air both rooms");
  // Whoever leaves while it is being saved finds it changed all the same.
  service.trouble.call({ operation: "schedule.UpsertSchedule", hold: true });
  await button(page, "Save").click();
  const listed = page.waitForResponse((reply) => reply.url().includes("scope=session"));
  await page.goBack();
  await listed;
  service.trouble.clear();
  await expect(row(page, "Air both rooms")).toBeVisible();

  await page.getByText("Air both rooms").click();
  const sure = page.getByRole("alertdialog").getByRole("button", { name: "Delete" });
  service.trouble.call({ operation: "schedule.DeleteSchedule", ...lost, times: 9 });
  await button(page, "Delete schedule").click();
  await sure.click();
  await expect(page.getByText("Network connection failed").last()).toBeVisible();
  service.trouble.clear();
  await button(page, "Delete schedule").click();
  await sure.click();
  await expect(page.getByText("Air both rooms")).toHaveCount(0);
  expect(taskNamed(service, "Air both rooms")).toBeUndefined();
  await expectOn(page, on);
});

test("a schedule of another zone stays where it is until its time is changed", async ({
  page,
  service,
}) => {
  await visit(page, "/schedules");
  // Half a day from now, so that no run comes due, and moves on, while the journey lasts.
  const hour = `${(new Date().getUTCHours() + 12) % 24}`.padStart(2, "0");
  const task = service.schedules.of(MARA).get("sch_letter");
  service.schedules.of(MARA).put({ ...task, cron: `30 ${hour} * * *` });
  await page.reload();
  const { next_run_at } = service.schedules.of(MARA).get("sch_letter");
  await page.getByText("Gather news for the newsletter").click();
  await expect(page.getByText("GMT+0", { exact: true })).toBeVisible();
  await page.getByRole("textbox", { name: "Name" }).fill("Gather the news");
  await button(page, "Save").click();
  await expect(row(page, "Gather the news")).toContainText(`Daily ${hour}:30`);
  expect(service.schedules.of(MARA).get("sch_letter")).toMatchObject({
    next_run_at,
    timezone: "UTC",
  });

  await page.getByText("Gather the news").click();
  await button(page, `Time of day: ${hour}:30`).click();
  await button(page, "OK").click();
  await expect(page.getByText("GMT+0", { exact: true })).toBeVisible();
  // Back at the old time by way of another, it means the user's own clocks.
  for (const [from, to] of [
    [`${hour}:30`, "10:40"],
    ["10:40", `${hour}:30`],
  ] as const) {
    const [toHour = "", toMinute = ""] = to.split(":");
    await button(page, `Time of day: ${from}`).click();
    await page.getByRole("textbox", { name: "Hour" }).fill(toHour);
    await page.getByRole("textbox", { name: "Minute" }).fill(toMinute);
    await button(page, "OK").click();
    await expect(page.getByText(/^Your time zone · GMT/)).toBeVisible();
  }
  await button(page, "Save").click();
  await expect(page.getByRole("dialog")).toHaveCount(0);
  expect(service.schedules.of(MARA).get("sch_letter")).toMatchObject({
    cron: `30 ${Number(hour)} * * *`,
    timezone: "Europe/Berlin",
  });
});

test("a draft that is confirmed in its chat is found from there, and the chat tells when it is deleted", async ({
  page,
}) => {
  await visit(page, "/chat/ses_swap");
  await expect(page.getByText("Count the sign-ups for the seed swap.")).toBeVisible();
  await answer(button(page, "Create"));
  await expect(page.getByText("Schedule created")).toBeVisible();
  await button(page, "View").click();
  await row(page, "Count the sign-ups").getByRole("button").click();
  await expect(page.getByText("A poster for the seed swap").last()).toBeVisible();
  await button(page, "Delete schedule").click();
  await closing(page, () =>
    page.getByRole("alertdialog").getByRole("button", { name: "Delete" }).click(),
  );
  await expect(page.getByText("Look for dead links")).toBeVisible();
  await page.goBack();
  await expect(page.getByText("Count the sign-ups · Deleted")).toBeVisible();
});
