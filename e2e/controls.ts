import {
  type Download,
  expect,
  type FrameLocator,
  type Locator,
  type Page,
} from "@playwright/test";
import { LOOK_MS } from "@/chat/parts/standing";
import { atRest } from "./atRest";

export const button = (page: Page, name: string | RegExp) =>
  page.getByRole("button", { name, exact: true });

/** The field of a chat's composer. */
export const message = (page: Page) => page.getByRole("textbox", { name: "Message", exact: true });

/** Sends a message with the composer's button, whose name depends on what the agent is doing. */
export async function write(page: Page, text: string, key = "Send"): Promise<void> {
  await message(page).fill(text);
  await button(page, key).click();
  await expect(message(page)).toHaveValue("");
}

/**
 * Answers a request once its card stands still and takes presses. Playwright's own wait would scroll the
 * card about, and that waits each time until it has stood still.
 */
export async function answer(control: Locator): Promise<void> {
  await expect(async () => {
    await control.scrollIntoViewIfNeeded({ timeout: 2000 });
    const place = await control.boundingBox();
    // By then the card has noticed if it was moved.
    await control.page().waitForTimeout(2 * LOOK_MS);
    await expect(control).toHaveCSS("pointer-events", "auto", { timeout: 2000 });
    expect(await control.boundingBox()).toEqual(place);
  }).toPass();
  await control.click();
}

/**
 * Presses what ignores presses for a moment, since it has just taken the place of another control,
 * until `outcome` shows.
 */
export async function pressUntil(control: Locator, outcome: Locator): Promise<void> {
  // What the press uncovers still shows until then.
  await control.waitFor();
  await expect(async () => {
    if (!(await outcome.isVisible())) await control.click({ timeout: 500 });
    await expect(outcome).toBeVisible({ timeout: 500 });
  }).toPass();
}

/**
 * What a press downloads. A browser allows that only shortly after the press, so after a slow answer the
 * app asks for another one.
 */
export async function downloaded(page: Page, press: () => Promise<void>): Promise<Download> {
  const download = page.waitForEvent("download");
  await press();
  await Promise.race([download, button(page, "Open in browser").click()]);
  return download;
}

/**
 * Does what makes a sheet close by itself, and waits until the browser has gone back from it too: its
 * Back would else only do the same. A sheet has the address of the page beneath.
 */
export async function closing(page: Page, act: () => Promise<void>): Promise<void> {
  const entry = () => page.evaluate(() => window.history.state?.id);
  const before = await entry();
  await act();
  await expect.poll(entry).not.toBe(before);
}

/** Accepts what admin access means, before the first task on the cloud computer. */
export async function acceptRisks(
  app: Page | FrameLocator,
  press = (accept: Locator) => accept.click({ timeout: 500 }),
): Promise<void> {
  const accept = app.getByRole("button", { name: "I understand, start" });
  await expect(accept).toBeVisible();
  // The page ignores presses for a moment, since it comes up where Start was pressed.
  await expect(async () => {
    if (await accept.isVisible()) await press(accept);
    await expect(accept).toHaveCount(0, { timeout: 500 });
  }).toPass();
}

/** Draws a row aside, so that what can be done with it shows. */
export async function swipe(page: Page, row: Locator): Promise<void> {
  await row.scrollIntoViewIfNeeded();
  const box = await row.boundingBox();
  if (!box) throw new Error(`No row: ${row}`);
  const y = box.y + box.height / 2;
  await atRest(page, [300, y]);
  // Playwright's mouse asks the page something between press and move. Where that takes half a second,
  // the press has become a long one.
  const browser = await page.context().newCDPSession(page);
  const mouse = (type: "mousePressed" | "mouseMoved" | "mouseReleased", x: number) =>
    browser.send("Input.dispatchMouseEvent", { type, x, y, button: "left", clickCount: 1 });
  await Promise.all([
    mouse("mousePressed", 300),
    mouse("mouseMoved", 240),
    mouse("mouseMoved", 180),
    mouse("mouseReleased", 180),
  ]);
  await browser.detach();
}
