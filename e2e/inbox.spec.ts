import type { LocalService } from "@local-service/localService";
import type { Locator, Page } from "@playwright/test";
import { agentAtWorkEnded } from "./agentAtWork";
import { button, pressUntil } from "./controls";
import { expect, test } from "./journey";
import { putOff } from "./putOff";
import { visit } from "./visit";

const NEWSLETTER = "Publish the March newsletter";
const DELETED = "Try out the new fonts";
const COLOURS = "Choose the colours";

const LIVE = "It happens now";

const raise = (service: LocalService, name: string) =>
  service.notifications.raise("usr_mara", { kind: "alert", name });
const notice = (page: Page, title: string) => page.getByRole("button", { name: title });
const unread = (within: Page | Locator) => within.getByRole("img", { name: "Unread" });
const filter = (page: Page, name: string) => page.getByRole("radio", { name, exact: true });

test("the inbox pages, filters and marks while notices come", async ({ page, service }) => {
  await agentAtWorkEnded(service);
  await visit(page, "/");
  const waiting = service.notifications.unread("usr_mara").length;
  await button(page, "Menu").click();
  const row = page.getByRole("button", { name: /^Notifications/ });
  await expect(row).toContainText(String(waiting));
  await row.click();
  await expect(unread(page)).toHaveCount(waiting);

  await button(page, "Load more").click();
  raise(service, LIVE);
  await pressUntil(button(page, "Load more"), page.getByText("That’s everything"));
  const all = service.notifications.of("usr_mara").length;
  const times = page.getByText(/^(now|Yesterday|\d+[mhd]|[A-Z][a-z]{2} \d+(, \d{4})?)$/);
  await expect(times.filter({ visible: true })).toHaveCount(all);

  await filter(page, "Unread").click();
  await expect(unread(page)).toHaveCount(waiting + 1);
  // It leads nowhere, so the press only marks it.
  await notice(page, LIVE).click();
  await expect(notice(page, LIVE)).toHaveCount(0);
  await expect(unread(page)).toHaveCount(waiting);
});

test("a second window follows what is read in the first", async ({ page, context, service }) => {
  await agentAtWorkEnded(service);
  await visit(page, "/notifications");
  const other = await context.newPage();
  await other.goto(new URL("/notifications?unread=1", page.url()).href);
  await expect(filter(other, "Unread")).toBeChecked();
  await expect(notice(other, NEWSLETTER)).toBeVisible();

  await button(page, "Mark all read").click();
  await expect(page.getByText("All marked read")).toBeVisible();
  await expect(unread(page)).toHaveCount(0);
  await expect(other.getByText("No unread notifications")).toBeVisible();
  for (const each of [page, other]) await expect(button(each, "Mark all read")).toBeDisabled();
  raise(service, LIVE);
  for (const each of [page, other]) await expect(notice(each, LIVE)).toBeVisible();
});

test("a notice opens its place, unless that was deleted; a failure leaves the truth on screen", async ({
  page,
  service,
}) => {
  // On a busy machine the chat would open before it is known that its session was deleted.
  await putOff(page.context(), 1000);
  await agentAtWorkEnded(service);
  await visit(page, "/notifications");
  await notice(page, DELETED).click();
  await expect(page.getByText("This session was deleted")).toBeVisible();
  await expect(unread(notice(page, DELETED))).toHaveCount(0);
  // That shows before the service knows, and the next call to tell it so is to fail.
  await expect
    .poll(() => service.notifications.unread("usr_mara").map(({ title }) => title))
    .not.toContain(DELETED);

  service.trouble.call({ operation: "notify.MarkRead", code: "FORBIDDEN" });
  await button(page, "Mark all read").click();
  await expect(unread(notice(page, NEWSLETTER))).toBeVisible();
  // Each time, since the list loads anew by itself when the live connection opens.
  service.trouble.call({ operation: "notify.ListNotifications", code: "FORBIDDEN", times: 99 });
  await button(page, "Load more").click();
  await expect(button(page, "Load more")).toBeEnabled();
  await filter(page, "Unread").click();
  await expect(page.getByText("Couldn’t load notifications")).toBeVisible();
  service.trouble.clear();
  await button(page, "Retry").click();

  await notice(page, COLOURS).click();
  await expect(page).toHaveURL(/\/chat\/ses_colours/);
  await page.goBack();
  service.notifications.raise("usr_mara", {
    kind: "schedule_paused",
    ref: "schedule:sch_frost",
    name: "Warn of frost",
  });
  await notice(page, "Warn of frost").click();
  await expect(page.getByRole("dialog")).toContainText(/Edit schedule.*Next run\s*Paused/);
  await page.goBack();
  await expect(notice(page, NEWSLETTER)).toBeVisible();
  await expect(notice(page, COLOURS)).toHaveCount(0);
});
