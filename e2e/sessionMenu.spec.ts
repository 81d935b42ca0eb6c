import { json } from "node:stream/consumers";
import type { Page } from "@playwright/test";
import { button, downloaded, pressUntil } from "./controls";
import { expect, test } from "./journey";
import { openChatAt } from "./openChatAt";

const TIDES = "Why the tide clock is late";

const title = (page: Page, name: string) =>
  page.getByRole("heading", { level: 1, name }).getByRole("button");
const entry = (page: Page, name: string) => page.getByRole("menuitem", { name });

async function choose(page: Page, session: string, name: string) {
  await title(page, session).click();
  await entry(page, name).click();
}

test("a session is renamed, pinned, shared and deleted from its title", async ({
  page,
  service,
}) => {
  const renamed = "Tides at the café";
  const session = service.sessions.get("usr_mara", "ses_tides");
  service.trouble.call({ operation: "project.GetProject", code: "NOT_FOUND" });
  await openChatAt(page, "ses_tides");
  await title(page, TIDES).click();
  await expect(entry(page, "Project, …")).toBeVisible();
  await expect(entry(page, "Run location, Cloud computer")).toBeDisabled();
  await expect(entry(page, "Usage")).toHaveAccessibleName(/^Usage, [\d.]+K tokens$/);
  await entry(page, "Rename").click();
  const field = page.getByRole("textbox", { name: "Rename" });
  await expect(field).toHaveValue(TIDES);
  await field.fill(`  ${renamed} `);
  await button(page, "Save").click();

  service.trouble.call({ operation: "session.Pin", code: "PLAN_REQUIRED" });
  await choose(page, renamed, "Pin");
  await expect(page.getByText("so this message hasn’t started")).toBeVisible();
  await choose(page, renamed, "Pin");
  await expect(page.getByText("Pinned to the top of Sessions")).toBeVisible();
  expect(session.record).toMatchObject({ title: renamed, pinned: true });

  // This browser has no share sheet.
  const file = await downloaded(page, () => choose(page, renamed, "Share"));
  expect(file.suggestedFilename()).toBe("Tides-at-the-café.cshare");
  expect(JSON.stringify(await json(await file.createReadStream()))).toContain("Nothing is broken");

  await choose(page, renamed, "Delete…");
  await expect(entry(page, "Project, tide-clock")).toBeVisible();
  await expect(entry(page, "Unpin")).toBeVisible();
  await expect(entry(page, "Delete this session?")).toBeVisible();
  await button(page, "Session").click({ position: { x: 20, y: 700 } });
  // A double press only arms the row: nobody has read its warning yet.
  await title(page, renamed).click();
  await entry(page, "Delete…").dblclick();
  await expect(entry(page, "Delete this session?")).toBeVisible();
  expect(session.state).toBe("idle");
  await pressUntil(entry(page, "Delete this session?"), page.getByText("Deleted", { exact: true }));
  await expect(page.getByText("Recent")).toBeVisible();
  await expect(page.getByText(renamed)).toHaveCount(0);
  expect(session.state).toBe("deleted");
});

test("the title names the device, and the share sheet gets the export’s address", async ({
  page,
  service,
}) => {
  const shared: unknown[] = [];
  await page.exposeFunction("takeShared", (link: unknown) => shared.push(link));
  await page.addInitScript("navigator.share = (link) => takeShared(link)");
  service.sessions.get("usr_mara", "ses_tides").change({ exec_machine_id: "mch_desk" });
  await openChatAt(page, "ses_tides");
  await expect(title(page, TIDES)).toContainText("Mara’s desk");
  await choose(page, TIDES, "Share");
  await expect
    .poll(() => shared)
    .toEqual([{ title: "Why-the-tide-clock-is-late.cshare", url: expect.stringMatching(/^http/) }]);
});

test("archiving on a slow line closes its own chat, not the one opened meanwhile", async ({
  page,
  service,
}) => {
  await openChatAt(page, "ses_colours");
  service.trouble.call({ operation: "session.Archive", hold: true });
  await choose(page, "Choose the colours", "Archive");
  await choose(page, "Choose the colours", "Started from, Open the reading room by May");
  await expect(title(page, "Open the reading room by May")).toBeVisible();
  await expect(async () => {
    service.trouble.release();
    await expect(page.getByText("Archived", { exact: true })).toBeVisible({ timeout: 200 });
  }).toPass();
  await expect(title(page, "Open the reading room by May")).toBeVisible();
  await expect(page.getByRole("heading", { name: "Choose", includeHidden: true })).toHaveCount(0);
});
