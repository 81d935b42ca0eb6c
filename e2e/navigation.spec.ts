import type { Page } from "@playwright/test";
import { atRest, type Point } from "./atRest";
import { button } from "./controls";
import { expect, test } from "./journey";
import { openSettings, signIn } from "./signIn";
import { visit } from "./visit";

const NEWSLETTER = "Publish the March newsletter";

/** The chat has a menu button too. */
const ON_HOME = "Used today";

/**
 * Begins once what it takes hold of has stopped sliding, or the press would miss it. Holds still at
 * the end, so that only the place counts and not the speed.
 */
async function drag(page: Page, from: Point, to: Point, whileHeld?: () => Promise<void>) {
  await atRest(page, from);
  await page.mouse.move(...from);
  await page.mouse.down();
  await page.mouse.move(...to, { steps: 8 });
  await whileHeld?.();
  await page.waitForTimeout(120);
  await page.mouse.up();
}

test("an address opens its screen with home beneath it, and follows whoever goes on", async ({
  page,
}) => {
  await page.goto("/chat/ses_newsletter");
  await signIn(page);
  // Nobody was there for whom the link could have opened anything.
  await expect(page.getByText(ON_HOME)).toBeVisible();

  await page.goto("/chat/ses_newsletter");
  await expect(page.getByRole("heading", { level: 1, name: NEWSLETTER })).toBeVisible();
  await expect(page).toHaveTitle(`${NEWSLETTER} · Corvane Cloud`);
  await button(page, "Menu").click();
  await button(page, "Home").click();
  await expect(page).toHaveURL(/:\d+\/$/);
  await page.getByText(NEWSLETTER).click();
  await expect(page).toHaveURL(/\/chat\/ses_newsletter$/);
  await page.goBack();
  await expect(page.getByText(ON_HOME)).toBeVisible();

  await page.goto("/chat/ses_unknown");
  await expect(button(page, "Retry")).toBeVisible();
  await page.goto("/no/such/page");
  await expect(page.getByText(ON_HOME)).toBeVisible();
});

test("the menu leads back to the list that is open already, however often one goes from it to a chat", async ({
  page,
}) => {
  await visit(page, "/");
  await expect(page.getByText(ON_HOME)).toBeVisible();
  const list = page.getByRole("heading", { level: 1, name: "Sessions" });
  for (const chat of [NEWSLETTER, "Plan the school garden", NEWSLETTER]) {
    await button(page, "Menu").click();
    await button(page, "Sessions").click();
    await expect(list).toBeVisible();
    await page.getByRole("button", { name: chat }).click();
    await expect(page.getByRole("heading", { level: 1, name: chat })).toBeVisible();
  }
  await page.goBack();
  await expect(list).toBeVisible();
  await page.goBack();
  await expect(page.getByText(ON_HOME)).toBeVisible();
});

test("the drawer is pulled out and pushed back, and stays beneath the settings", async ({
  page,
}) => {
  await visit(page, "/");
  const cover = button(page, "Close menu");
  await expect(button(page, "Menu")).toBeVisible();
  await drag(page, [10, 500], [90, 500]);
  await expect(cover).toHaveCount(0);
  await drag(page, [10, 500], [200, 500]);
  await expect(cover).toBeVisible();
  // Over an entry, which must not take the end of the drag for a press.
  await drag(page, [250, 135], [150, 135]);
  await expect(cover).toHaveCount(0);
  await expect(page).toHaveURL(/:\d+\/$/);

  await openSettings(page);
  await button(page, "Close").click();
  await expect(cover).toBeVisible();
  await page.keyboard.press("Escape");
  await expect(cover).toHaveCount(0);
  await expect(button(page, "Menu")).toBeFocused();

  await page.goto("/drawer");
  await button(page, "Sessions").click();
  await expect(page.getByRole("heading", { name: "Sessions" })).toBeVisible();
  await page.goBack();
  await expect(button(page, "Menu")).toBeVisible();
});

test("a sheet lies over its page until it is dragged, pressed or sent away", async ({ page }) => {
  await visit(page, "/");
  const sheet = page.getByRole("dialog", { name: "Search" });
  const open = async () => {
    await button(page, "Search").click();
    await expect(sheet).toBeVisible();
    await expect(page.getByText(ON_HOME)).toBeVisible();
  };
  const topIsAt = (y: number) => expect.poll(() => sheet.boundingBox()).toMatchObject({ y });
  await open();
  await drag(page, [200, 50], [200, 200], () => topIsAt(174));
  await topIsAt(24);
  await drag(page, [200, 50], [200, 700]);
  await expect(sheet).toHaveCount(0);
  await open();
  await page.mouse.click(200, 10);
  await expect(sheet).toHaveCount(0);
  await open();
  await page.keyboard.press("Escape");
  await expect(sheet).toHaveCount(0);
  await expect(button(page, "Search")).toBeFocused();

  await open();
  await sheet.getByText(NEWSLETTER).click();
  await expect(page.getByRole("heading", { level: 1, name: NEWSLETTER })).toBeVisible();
  await page.goBack();
  await expect(sheet).toHaveCount(0);
  await expect(page.getByText(ON_HOME)).toBeVisible();
});

test("after a reload Back passes over the sheet that lay over the page", async ({ page }) => {
  await visit(page, "/");
  await page.getByText(NEWSLETTER).click();
  const heading = page.getByRole("heading", { level: 1, name: NEWSLETTER });
  await button(page, "Task summary").click();
  await expect(page.getByRole("tab", { name: "Files" })).toBeVisible();
  await page.reload();
  await expect(heading).toBeVisible();
  await page.goBack();
  await expect(page.getByText(ON_HOME)).toBeVisible();
});

test("in a tab that begins with a chat Back closes its sheets also after a reload", async ({
  page,
}) => {
  await visit(page, "/chat/ses_garden");
  const browser = await page.context().newCDPSession(page);
  await browser.send("Page.resetNavigationHistory");
  const files = page.getByRole("tab", { name: "Files" });
  await button(page, "Task summary").click();
  await expect(files).toBeVisible();
  await page.reload();
  const back = () => page.evaluate(() => window.history.back());
  const entry = () => page.evaluate(() => window.history.state?.id);
  await button(page, "Task summary").waitFor();
  const reloaded = await entry();
  await back();
  await expect.poll(entry).not.toBe(reloaded);
  await button(page, "Task summary").click();
  await expect(files).toBeVisible();
  await back();
  await expect(files).toHaveCount(0);
});

test("of two sheets only the upper one goes, whichever way it is sent", async ({ page }) => {
  await visit(page, "/");
  await button(page, "Ask or start a task…").click();
  const lower = page.getByRole("dialog", { name: "New session" });
  const upper = page.getByRole("dialog", { name: "Permissions" });
  await lower.getByRole("textbox").fill("Count the seeds");
  for (const sendAway of [
    () => page.keyboard.press("Escape"),
    () => page.mouse.click(200, 10),
    () => upper.getByRole("button", { name: /^(Close|Done)$/ }).click(),
  ]) {
    await lower.getByRole("button", { name: "Permissions" }).click();
    await expect(upper).toBeVisible();
    await sendAway();
    await expect(upper).toHaveCount(0);
    await expect(lower.getByRole("textbox")).toHaveValue("Count the seeds");
  }
});

/** A list and where it is read, a row, what is pressed on the row's page, and the call behind that. */
const LEFT_BEHIND: [string, string, RegExp, string, string][] = [
  ["/settings", "/v1/machines", /^Mara’s desk/, "Disconnect device", "machine.RevokeMachine"],
  ["/connectors", "/v1/connectors", /^GitHub\b.*Connected/s, "Disconnect", "connector.Revoke"],
  ["/schedules", "/v1/schedules", /^Warn of frost/, "Delete schedule", "schedule.DeleteSchedule"],
];

test("what is removed only after its page was left goes from the list, too", async ({
  page,
  service,
}) => {
  for (const [list, source, row, name, operation] of LEFT_BEHIND) {
    await test.step(list, async () => {
      await visit(page, list);
      const shown = page.getByRole("button", { name: row });
      await shown.click();
      await button(page, name).click();
      service.trouble.call({ operation, hold: true });
      const question = page.getByRole("dialog").or(page.getByRole("alertdialog")).last();
      await question.getByRole("button", { name: /^(Disconnect|Delete)$/ }).click();
      await expect.poll(() => service.trouble.holding).toBe(1);
      const listed = page.waitForResponse(
        (reply) => reply.request().method() === "GET" && new URL(reply.url()).pathname === source,
      );
      await page.goBack();
      await (await listed).finished();
      await expect(shown).toBeVisible();
      service.trouble.release();
      await expect(shown).toHaveCount(0);
    });
  }
});
