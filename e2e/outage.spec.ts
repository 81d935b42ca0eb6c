import type { Page } from "@playwright/test";
import { button, message, write } from "./controls";
import { expect, test } from "./journey";
import { openChatAt } from "./openChatAt";
import { visit } from "./visit";

/** Coming back after an outage takes a pause of the client's own choosing. */
const SLOW = { timeout: 40_000 };

const TIDES = "Why the tide clock is late";
const NEWSLETTER = "Publish the March newsletter";

const row = (page: Page, title: string) => page.getByRole("button", { name: title });

test("a chat that is opened during an outage takes messages and keeps them, and is whole once it is over", async ({
  page,
  service,
  outage,
}) => {
  await openChatAt(page, "ses_tides");
  await write(page, "Publish it.");
  await expect(button(page, "Approve")).toBeVisible(SLOW);
  outage.begin();
  await page.reload();
  await expect(page.getByText("Messages and drafts are kept.")).toBeVisible(SLOW);
  await write(page, "And thank them.");
  await message(page).fill("Then write a");
  const unsent = page.getByText("Couldn’t send: you’re offline. Try again");
  await expect(unsent).toBeVisible(SLOW);
  await page.reload();
  await expect(unsent).toBeVisible(SLOW);
  await expect(page.getByText("And thank them.")).toBeVisible();
  await expect(message(page)).toHaveValue("Then write a");

  outage.end();
  await expect(
    page.getByRole("heading", { level: 1, name: TIDES }).getByRole("button"),
  ).toBeVisible(SLOW);
  await expect(page.getByRole("button", { name: /^Select model: ./ })).toBeVisible(SLOW);
  await expect(button(page, "Approve")).toBeVisible(SLOW);
  await expect(message(page)).toHaveValue("Then write a");
  // Until then its notice has a “Retry” of its own.
  await expect(page.getByText("Can’t reach the server")).toHaveCount(0, SLOW);
  await button(page, "Retry").click();
  await expect(unsent).toHaveCount(0);
  const { queue } = service.sessions.get("usr_mara", "ses_tides");
  expect(queue.map(({ text }) => text)).toEqual(["And thank them."]);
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

test("a switch whose reply alone was lost keeps its new position, and nobody is told to try again", async ({
  page,
  service,
}) => {
  const switches = [
    ["/settings/general", "notify.UpdateNotificationPreferences", "Allow notifications"],
    ["/settings/models", "account.SetManagedFallback", "Move on automatically"],
    ["/schedules", "schedule.Toggle", /^Active, /],
    ["/sync", "sync.UpdateSyncFolder", "Pause sync"],
  ] as const;
  for (const [path, operation, name] of switches) {
    await visit(page, path);
    if (path === "/settings/models")
      await page.getByRole("button", { name: /^Usage priority/ }).click();
    const control = page.getByRole("switch", { name }).first();
    await expect(control).toBeEnabled();
    const before = await control.isChecked();
    // Something on the way answers in place of the service, which has done it.
    service.trouble.call({ operation, status: 502, page: true, afterEffect: true });
    let isLost = false;
    const reread = page.waitForResponse((response) => {
      isLost ||= response.status() === 502;
      return isLost && response.request().method() === "GET";
    });
    await control.click();
    await reread;
    // At once: a toast goes by itself.
    expect(await page.getByText(/try again/i).count()).toBe(0);
    await expect(control).toBeChecked({ checked: !before });
  }
});

test("a fork waits for a slow answer, can be asked for again when none comes, and is made once", async ({
  page,
  service,
}) => {
  await page.clock.install();
  await visit(page, "/chat/ses_tides");
  const before = service.sessions.ownedBy("usr_mara").length;
  const fork = async () => {
    await button(page, "Fork from here").first().click();
    await page.getByRole("alertdialog").getByRole("button", { name: "Fork", exact: true }).click();
  };
  const forkHeldFor = async (ms: number) => {
    service.trouble.call({ operation: "session.Fork", hold: true });
    await fork();
    await expect.poll(() => service.trouble.holding).toBe(1);
    await page.clock.fastForward(ms);
  };
  await forkHeldFor(30_000);
  await expect(page.getByText("No response in time. Try again.")).toBeVisible();
  service.trouble.release();
  await forkHeldFor(25_000);
  service.trouble.release();
  await expect(page.getByText(/^Branched from/)).toBeVisible();
  expect(service.sessions.ownedBy("usr_mara")).toHaveLength(before + 1);
});
