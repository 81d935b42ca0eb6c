import type { Page } from "@playwright/test";
import { CAPABILITIES, capabilityNumber } from "@/workspace/features/model/capabilities";
import { button } from "./controls";
import { expect, test } from "./journey";
import { visit } from "./visit";

const MARA = "usr_mara";

/** What each row of the index leads to: the page's title and something that it tells. */
const PAGES: readonly [title: string, tells: string][] = [
  ["Input and slash commands", "This works inside a session."],
  ["Offline recovery", "This works inside a session."],
  ["Device management", "Mara’s desk"],
  ["Device permissions", "Sensitive paths"],
  ["Subagent history", "This works inside a session."],
  ["Cloud computer", "Egress IP"],
  ["Queue and steer", "This works inside a session."],
  ["Approval requests", "This works inside a session."],
  ["Attachments", "This works inside a session."],
  ["Preview safety", "This works inside a session."],
  ["Runtime", "Cloud workspace · full access"],
  ["Cloud shared capabilities", "Label printer"],
  ["Sensitive paths", "This works inside a session."],
  ["Execution log", "npm run"],
  ["Project preview", "seed-library"],
  ["My shares", "seed-library"],
  ["Export project", "seed-library"],
  ["Rediscover projects", "Scan selected device"],
];

const shown = (page: Page, text: string | RegExp) =>
  page.getByText(text).filter({ visible: true }).first();

const press = (page: Page, text: string) =>
  page.getByRole("button").filter({ hasText: text, visible: true }).first().click();

const choose = async (page: Page, device: string) => {
  await page
    .getByRole("button", { name: /^Device:/ })
    .filter({ visible: true })
    .click();
  await page.getByRole("menuitem", { name: device }).click();
};

test("each row of the index leads to a page", async ({ page }) => {
  await visit(page, "/capabilities");
  expect(CAPABILITIES).toHaveLength(PAGES.length);
  for (const [index, [title, tells]] of PAGES.entries()) {
    await press(page, capabilityNumber(index));
    await expect(page.getByRole("heading", { name: title, exact: true })).toBeVisible();
    await expect(shown(page, tells)).toBeVisible();
    await page.goBack();
    await expect(page.getByRole("heading", { name: "Cloud capabilities" })).toBeVisible();
  }
});

test("a device’s permissions and its log, to its end and from the next device", async ({
  page,
  service,
}) => {
  const session = service.sessions.get(MARA, "ses_tides");
  session.change({ exec_machine_id: "mch_desk" });
  service.agent.send(session, { text: "/review" });
  await visit(page, "/sync");
  await press(page, "All devices");
  await press(page, "Mara’s desk");
  await press(page, "View permissions");
  await expect(shown(page, "2 workspace secrets")).toBeVisible();
  await expect(shown(page, "HOMEBREW_NO_AUTO_UPDATE")).toBeVisible();
  await page.goBack();
  await press(page, "Execution log");
  const records = page.getByText(/\d\d:\d\d · ~/).filter({ visible: true });
  await expect(records).toHaveCount(50);
  await expect(shown(page, /^git diff/)).toBeVisible();
  await button(page, "Load more").click();
  await expect(records).toHaveCount(100);

  service.trouble.call({ operation: "machine.ListExecRecords", hold: true });
  await button(page, "Load more").click();
  await choose(page, "Shed");
  service.trouble.clear();
  await expect(shown(page, "No execution records yet")).toBeVisible();
  await expect(records).toHaveCount(0);

  await choose(page, "Mara’s desk");
  for (const count of [50, 100]) {
    await expect(records).toHaveCount(count);
    await button(page, "Load more").click();
  }
  await expect(button(page, "Load more")).toHaveCount(0);
  await expect(shown(page, "说明/潮汐表.md")).toBeVisible();
});

test("a device that is removed is gone, also from where a new session can work", async ({
  page,
  service,
}) => {
  await visit(page, "/capabilities");
  await press(page, "03");
  await press(page, "Mara’s desk");
  service.trouble.call({ operation: "machine.RevokeMachine", code: "FORBIDDEN" });
  const remove = async (device: string) => {
    await button(page, "Remove device").click();
    await expect(page.getByRole("alertdialog")).toContainText(`Remove ${device}?`);
    await button(page, "Remove").click();
  };
  const named = (device: string) => page.getByText(device).filter({ visible: true });
  await remove("Mara’s desk");
  await expect(page.getByText("You don’t have permission to do this")).toBeVisible();
  service.trouble.call({ operation: "machine.RevokeMachine", hold: true });
  await remove("Mara’s desk");
  await expect.poll(() => service.trouble.holding).toBe(1);
  // The next one can go before the service has answered about the first.
  await press(page, "Shed");
  await remove("Shed");
  await expect(page.getByText("Device removed")).toBeVisible();
  await expect(named("Shed")).toHaveCount(0);
  service.trouble.clear();
  await expect(named("Mara’s desk")).toHaveCount(0);
  await expect(button(page, "Remove device")).toHaveCount(0);

  await page.goto("/new");
  await button(page, "Cloud computer").click();
  await expect(shown(page, "cellar-server")).toBeVisible();
  await expect(page.getByText("Mara’s desk")).toHaveCount(0);
});
