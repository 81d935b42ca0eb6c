import type { Locator } from "@playwright/test";
import { acceptRisks, button, message } from "./controls";
import { expect, test } from "./journey";
import { openChatAt } from "./openChatAt";
import { openSignIn } from "./signIn";
import { visit } from "./visit";

/** More stops than any page has. */
const STOPS = 150;

const hasFocus = (target: Locator) => target.evaluate((node) => node === document.activeElement);

/** Goes from stop to stop, as somebody without a mouse does, and presses what is found there. */
async function reach(target: Locator, key?: string) {
  await expect(target).toBeVisible();
  const { keyboard } = target.page();
  for (let stop = 0; stop < STOPS && !(await hasFocus(target)); stop++) await keyboard.press("Tab");
  await expect(target).toBeFocused();
  if (key) await keyboard.press(key);
}

/** Whether the focus is in what is given, or on its way round through the browser's own controls. */
const staysIn = (layer: Locator) =>
  layer.evaluate(
    (node) => node.contains(document.activeElement) || document.activeElement === document.body,
  );

test("the first walk goes without a mouse", async ({ page }) => {
  test.slow();
  await page.goto("/");
  const opened = page.context().waitForEvent("page");
  await reach(button(page, "Continue with Corvane"), "Enter");
  const gateway = await opened;
  await reach(gateway.getByRole("radio").first());
  await gateway.keyboard.press("Enter");

  await reach(button(page, "Ask or start a task…"), "Enter");
  const sheet = page.getByRole("dialog", { name: "New session" });
  await expect(sheet.getByRole("textbox")).toBeFocused();
  await page.keyboard.type("A voucher counts twice at the checkout");
  await reach(sheet.getByRole("button", { name: "No project" }), "Enter");
  await expect(sheet.getByRole("menuitem", { name: "No project" })).toBeFocused();
  const next = sheet.getByRole("menuitem", { name: "seed-library" });
  // Until the projects have come, another entry is next.
  await expect(next).toBeVisible();
  await page.keyboard.press("ArrowDown");
  await expect(next).toBeFocused();
  await page.keyboard.press("Escape");
  await expect(sheet.getByRole("button", { name: "No project" })).toBeFocused();
  await reach(button(page, "Start"), "Enter");
  await acceptRisks(page, (accept) => reach(accept, "Enter"));

  await reach(button(page, "Approve"), "Enter");
  await expect(page.getByText("Allowed once")).toBeVisible();
  await expect(page.locator("main :focus")).toHaveCount(1);
  await expect(button(page, "Stop")).toHaveCount(0);
  await reach(message(page));
  await page.keyboard.type("Thank you.");
  await reach(button(page, "Send"), "Enter");
  await expect(page.getByText("Thank you.")).toBeVisible();

  await page.goBack();
  const row = page.getByRole("button", { name: "A voucher counts twice" });
  await reach(row, "Enter");
  await reach(page.getByRole("heading", { level: 1 }).getByRole("button"), "Enter");
  await expect(page.getByRole("menuitem", { name: "Pin" })).toBeFocused();
  await page.keyboard.press("ArrowDown");
  await expect(page.getByRole("menuitem", { name: "Archive" })).toBeFocused();
  await page.keyboard.press("Home");
  await page.keyboard.press("Enter");
  await expect(page.getByText("Pinned to the top of Sessions")).toBeVisible();
});

test("nothing beneath a layer is reached, and it gives the focus back", async ({ page }) => {
  await visit(page, "/");
  const around = async (layer: Locator) => {
    await expect(layer).toBeVisible();
    for (let stop = 0; stop < 30; stop++) {
      await page.keyboard.press("Tab");
      expect(await staysIn(layer)).toBe(true);
    }
  };
  await reach(button(page, "Ask or start a task…"), "Enter");
  const lower = page.getByRole("dialog", { name: "New session" });
  await around(lower);
  const permissions = lower.getByRole("button", { name: "Permissions" });
  await reach(permissions, "Enter");
  await around(page.getByRole("dialog", { name: "Permissions" }));
  await page.keyboard.press("Escape");
  await expect(permissions).toBeFocused();
  await page.keyboard.press("Escape");
  await expect(button(page, "Ask or start a task…")).toBeFocused();

  await reach(button(page, "Menu"), "Enter");
  await expect(page.getByRole("heading", { name: "Corvane Cloud" })).toBeFocused();
  await reach(page.getByRole("button", { name: "Mara Lindqvist · Settings" }), "Enter");
  await expect(page.getByRole("heading", { name: "Settings" })).toBeVisible();
  await reach(button(page, "Sign out"));
});

test("the browser’s Back closes what is open within a page before it leaves the page", async ({
  page,
  service,
}) => {
  const count = () => service.sessions.ownedBy("usr_mara").length;
  const before = count();
  await openChatAt(page, "ses_tides");
  const title = page
    .getByRole("heading", { level: 1, name: "Why the tide clock" })
    .getByRole("button");
  const fork = button(page, "Fork from here").last();
  const openFork = async () => {
    await fork.click();
    await expect(page.getByRole("alertdialog")).toBeVisible();
  };
  await openFork();
  await page.goBack();
  await expect(page.getByRole("alertdialog")).toHaveCount(0);
  await expect(fork).toBeFocused();

  // One that was closed by other means costs no extra step.
  await openFork();
  await page.keyboard.press("Escape");
  await expect(page.getByRole("alertdialog")).toHaveCount(0);
  await title.click();
  await expect(page.getByRole("menu")).toBeVisible();
  await page.goBack();
  await expect(page.getByRole("menu")).toHaveCount(0);
  await openFork();
  await button(page, "Cancel").click();
  await page.goBack();
  await expect(page.getByText("Used today")).toBeVisible();
  await expect(page).toHaveURL(/:\d+\/$/);
  expect(count()).toBe(before);
});

test("a right click and the menu key do what a long press does", async ({ page }) => {
  await visit(page, "/sessions");
  const row = page.getByRole("button", { name: "Why the tide clock is late" });
  await row.click({ button: "right" });
  await expect(page.getByRole("menuitem", { name: "Rename" })).toBeVisible();
  await page.keyboard.press("Escape");
  await expect(row).toBeFocused();
  await page.keyboard.press("Shift+F10");
  await expect(page.getByRole("menuitem", { name: "Rename" })).toBeVisible();
});

test("keys scroll the page that shows, whose scrollbar takes no room", async ({ page }) => {
  await visit(page, "/settings");
  const last = button(page, "Sign out");
  await expect(last).not.toBeInViewport();
  // Whoever has pressed beside all controls has the focus nowhere.
  await page.evaluate(() => (document.activeElement as HTMLElement).blur());
  await expect(async () => {
    // The page grows until all has loaded.
    await page.keyboard.press("End");
    await expect(last).toBeInViewport({ timeout: 500 });
  }).toPass();
  const lost = await last.evaluate((node) => {
    let scroller: HTMLElement | null = node as HTMLElement;
    while (scroller && scroller.scrollTop === 0) scroller = scroller.parentElement;
    return scroller && scroller.offsetWidth - scroller.clientWidth;
  });
  expect(lost).toBe(0);
  await page.keyboard.press("Home");
  await expect(last).not.toBeInViewport();

  await page.setViewportSize({ width: 412, height: 560 });
  await page.goto("/chat/ses_tides");
  const end = page.getByText("Done. The next high water is at");
  await expect(end).toBeInViewport();
  await button(page, "Menu").focus();
  await page.keyboard.press("PageUp");
  await expect(end).not.toBeInViewport();
  await page.keyboard.press("End");
  await expect(end).toBeInViewport();
});

test("in a wide window Back does the same", async ({ page }) => {
  await page.setViewportSize({ width: 1280, height: 900 });
  await page.goto("/");
  const app = page.frames()[1];
  if (!app) throw new Error("No frame");
  const gateway = await openSignIn(page, app);
  await gateway.getByRole("button", { name: "Continue" }).click();
  await app.getByRole("button", { name: "Menu" }).click();
  await expect(app.getByRole("button", { name: "Close menu" })).toBeVisible();
  await page.goBack();
  await expect(app.getByRole("button", { name: "Close menu" })).toHaveCount(0);

  await app.getByText("Publish the March newsletter").click();
  await app.getByRole("heading", { level: 1 }).getByRole("button").click();
  await expect(app.getByRole("menu")).toBeVisible();
  await page.goBack();
  await expect(app.getByRole("menu")).toHaveCount(0);
  await expect(page).toHaveURL(/\/chat\/ses_newsletter$/);
  await page.goBack();
  await expect(app.getByText("Used today")).toBeVisible();
  await expect(page).toHaveURL(/:\d+\/$/);
});

test("a row of home that the Tab key comes to lies above the dock", async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await visit(page, "/");
  const row = page.getByRole("button", { name: /^Publish the March newsletter/ });
  await reach(row);
  const dock = await button(page, "Ask or start a task…").boundingBox();
  const lowerEdge = () => row.boundingBox().then((box) => box && box.y + box.height);
  await expect.poll(lowerEdge).toBeLessThanOrEqual(dock?.y ?? 0);
});
