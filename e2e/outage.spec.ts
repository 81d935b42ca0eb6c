import type { Page } from "@playwright/test";
import { button, write } from "./controls";
import { expect, test } from "./journey";
import { openChatAt } from "./openChatAt";
import { visit } from "./visit";

/** Coming back after an outage takes a pause of the client's own choosing. */
const SLOW = { timeout: 40_000 };

const TIDES = "Why the tide clock is late";
const NEWSLETTER = "Publish the March newsletter";

const row = (page: Page, title: string) => page.getByRole("button", { name: title });

test("a chat that was opened during an outage is whole once it is over", async ({
  page,
  outage,
}) => {
  await openChatAt(page, "ses_tides");
  await write(page, "Publish it.");
  await expect(button(page, "Approve")).toBeVisible(SLOW);
  outage.begin();
  await page.reload();
  await expect(button(page, "Retry")).toBeVisible(SLOW);
  outage.end();
  await expect(
    page.getByRole("heading", { level: 1, name: TIDES }).getByRole("button"),
  ).toBeVisible(SLOW);
  await expect(button(page, "Stop")).toBeVisible(SLOW);
  await expect(page.getByRole("button", { name: /^Select model: ./ })).toBeVisible();
  await expect(button(page, "Approve")).toBeVisible();
});

test("home recovers by itself, and what was archived meanwhile has left it", async ({
  page,
  service,
  outage,
}) => {
  await visit(page, "/");
  await expect(row(page, NEWSLETTER)).toBeVisible();
  outage.begin();
  service.sessions.change(service.sessions.get("usr_mara", "ses_newsletter"), {
    state: "archived",
  });
  outage.end();
  await expect(row(page, NEWSLETTER)).toHaveCount(0, SLOW);
  await expect(row(page, TIDES)).toBeVisible();

  outage.begin();
  await page.reload();
  await expect(button(page, "Retry")).toBeVisible(SLOW);
  await expect(page.getByText(/Engaged/)).toHaveCount(0);
  outage.end();
  await expect(row(page, TIDES)).toBeVisible(SLOW);
  await expect(page.getByText(/Engaged \d+ sessions?/)).toBeVisible(SLOW);
  await expect(button(page, "Retry")).toHaveCount(0);
});
