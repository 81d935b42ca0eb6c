/*
 * Drives the app as a newcomer meets it: a changed language and look, a service out of reach,
 * storage that refuses to write, and a wide window that holds the app in a frame. The tests share
 * no state here; the page and the means to disturb it, such as `outage` and `served`, come from
 * the fixtures. Where a trouble is set up, that happens before the load or press that should meet
 * it.
 */
import { expect, test } from "./journey";
import { openSettings, openSignIn, signIn } from "./signIn";
import { visit } from "./visit";

test("a choice of language and look holds at once, and at the next start", async ({ page }) => {
  await visit(page, "/");
  await openSettings(page);
  await page.getByRole("radio", { name: "Dark" }).click();
  await page.getByRole("button", { name: "Language" }).click();
  await page.getByRole("radio", { name: "简体中文" }).click();
  // The open page follows at once, and so do those beneath it: the settings, the menu and home.
  await expect(page.getByRole("heading", { name: "语言" })).toBeVisible();
  // From here on controls are looked up by their Chinese names, so a page beneath that had kept
  // the old language would fail at the lookup itself.
  await page.goBack();
  await page.getByRole("button", { name: "配色主题" }).click();
  await page.getByRole("radio", { name: "暖砂" }).click();
  await page.goBack();
  await expect(page.getByRole("button", { name: "配色主题" })).toContainText("暖砂");
  await page.getByRole("button", { name: "关闭", exact: true }).click();
  await page.getByRole("button", { name: "首页" }).click();
  await expect(page.getByText("今日用量")).toBeVisible();
  // Loads the app anew by its address, so the checks below can be met only by what was kept, not
  // by what the open page remembered.
  await page.goto("/settings");
  await expect(page.getByRole("radio", { name: "深色" })).toBeChecked();
  await expect(page.getByRole("button", { name: "配色主题" })).toContainText("暖砂");
  // What the browser itself draws, reads out and chooses glyphs by.
  await expect(page.locator("html")).toHaveAttribute("lang", "zh-CN");
  await expect(page.locator("html")).toHaveCSS("color-scheme", "dark");
});

test("says that the service can't be reached, and goes on when it can", async ({
  page,
  outage,
}) => {
  const alert = page.getByText("Network connection failed");
  // Begun before the load, so that the first attempt to sign in already meets it.
  outage.begin();
  await page.goto("/");
  await openSignIn(page);
  await expect(alert).toBeVisible();
  outage.end();
  const gateway = await openSignIn(page, page, "Retry");
  await gateway.getByRole("button", { name: "Continue" }).click();
  await openSettings(page);
});

test("starts in a browser whose disk is full, for a newcomer and for who is signed in", async ({
  page,
  context,
  served,
}) => {
  const origin = served.url;
  const browser = await context.newCDPSession(page);
  // One byte leaves the origin no room to store the sign-in. The same command without `quotaSize`,
  // further down, lifts the limit.
  await browser.send("Storage.overrideQuotaForOrigin", { origin, quotaSize: 1 });
  await page.goto("/");
  await signIn(page);
  await expect(page.getByRole("alert")).toHaveText(/^Couldn’t save your sign-in on this device/);
  await browser.send("Storage.overrideQuotaForOrigin", { origin });

  await visit(page, "/");
  // Init scripts run before the page's own at later loads, so this takes hold with the reload
  // below. A `put` then aborts its transaction and nothing is written, though the disk has room
  // again.
  await page.addInitScript(() => {
    IDBObjectStore.prototype.put = function (): IDBRequest<IDBValidKey> {
      this.transaction.abort();
      return this.get(0);
    };
  });
  await page.reload();
  await expect(page.getByText("This device can’t save your sign-in right now.")).toBeVisible();
  await expect(page.getByRole("button", { name: "Menu" })).toBeVisible();
});

test("stands in a frame as wide as a phone on a wide window, also for signing in", async ({
  page,
}) => {
  await page.setViewportSize({ width: 1280, height: 900 });
  await page.goto("/?from=mail");
  // The first entry is the page's main frame; the app is in the one after it.
  const app = page.frames()[1];
  if (!app) throw new Error("No frame");
  const gateway = await openSignIn(page, app);
  await gateway.getByRole("button", { name: "Continue" }).click();
  await openSettings(app);
  // The app moves within its frame, yet the outer page has to follow with address, title and the
  // way back.
  await expect(page).toHaveURL(/\/settings$/);
  await expect(page).toHaveTitle("Settings · Corvane Cloud");
  await page.goBack();
  await expect(app.getByRole("button", { name: "Close menu" })).toBeVisible();
  await expect(page).toHaveURL(/\/$/);
  // Measured inside the frame, in CSS pixels: 412, while the window around it is 1280 wide.
  expect(await app.evaluate(() => window.innerWidth)).toBe(412);
});
