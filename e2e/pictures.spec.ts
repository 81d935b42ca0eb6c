import type { Locator, Page } from "@playwright/test";
import { button } from "./controls";
import { listenTo } from "./ear";
import { expect, test } from "./journey";
import { openChatAt } from "./openChatAt";

test.use({ hasTouch: true });

const lightbox = (page: Page) => page.getByRole("dialog");
const picture = (page: Page, name: string) => lightbox(page).getByRole("img", { name });

/** Of the picture as it is drawn, in whole points. */
async function place(picture: Locator) {
  const { x = 0, width = 0, height = 0 } = (await picture.boundingBox()) ?? {};
  return { x: Math.round(x), width: Math.round(width), height: Math.round(height) };
}

const FITTED = { x: 14, width: 384, height: 288 };

/** Fingers on the screen's middle line, each going from one x to another. */
async function touch(page: Page, ...fingers: [from: number, to: number][]) {
  const screen = await page.context().newCDPSession(page);
  const at = (share: number) =>
    fingers.map(([from, to], id) => ({ id, x: from + (to - from) * share, y: 457 }));
  await screen.send("Input.dispatchTouchEvent", { type: "touchStart", touchPoints: at(0) });
  for (let step = 1; step <= 10; step += 1) {
    await screen.send("Input.dispatchTouchEvent", {
      type: "touchMove",
      touchPoints: at(step / 10),
    });
  }
  // The fingers rest before they lift. Else Chromium flings, by one page or two, depending on how
  // quickly the moves happened to arrive.
  await page.waitForTimeout(150);
  await screen.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
}

test("the agent’s pictures are swiped through, pinched, dragged and tapped away", async ({
  page,
}) => {
  await openChatAt(page, "ses_swap");
  // The only one that is a file of the project.
  await button(page, "print.png").click();
  await expect(lightbox(page).getByText("4 / 4")).toBeVisible();
  await expect.poll(() => place(picture(page, "print.png"))).toEqual(FITTED);
  await expect(button(page, "Next image")).toBeDisabled();
  // What has just opened takes no touch for a moment.
  const touched = () =>
    page.evaluate(() => document.elementFromPoint(206, 457)?.querySelectorAll("img").length);
  await expect.poll(touched).toBe(1);

  // A browser on a busy machine may pass over the first swipe after the picture has opened.
  await expect(async () => {
    if (await lightbox(page).getByText("4 / 4").isVisible()) await touch(page, [60, 380]);
    await expect(lightbox(page).getByText("3 / 4")).toBeVisible({ timeout: 3000 });
  }).toPass();
  const autumn = picture(page, "autumn.png");
  await expect.poll(() => place(autumn)).toEqual(FITTED);

  await touch(page, [166, 126], [246, 286]);
  await expect.poll(() => place(autumn)).toMatchObject({ x: -178, width: 768 });
  expect(await page.evaluate(() => visualViewport?.scale)).toBe(1);
  await touch(page, [60, 380]);
  await expect.poll(() => place(autumn)).toMatchObject({ x: 0, width: 768 });
  await expect(lightbox(page).getByText("3 / 4")).toBeVisible();

  // Leaving a zoomed picture frees the swipe again.
  await button(page, "Previous image").click();
  await expect.poll(() => place(picture(page, "night.png"))).toEqual(FITTED);
  await touch(page, [380, 60]);
  await expect.poll(() => place(autumn)).toEqual(FITTED);

  await page.touchscreen.tap(206, 457);
  await expect(button(page, "Close")).toHaveCount(0);
  await page.touchscreen.tap(206, 150);
  await expect(lightbox(page)).toHaveCount(0);
});

test("the pictures of a message open in their order, and one that fails leaves the others alone", async ({
  page,
  service,
}) => {
  const heard = await listenTo(page);
  await openChatAt(page, "ses_swap");
  await expect(button(page, "morning.png")).toBeEnabled();
  await expect(button(page, "night.png")).toBeEnabled();
  await expect(button(page, "autumn.png")).toBeEnabled();
  const chip = page.getByRole("button", { name: "shelf.png" });
  await chip.click();
  await expect(lightbox(page).getByText("2 / 2")).toBeVisible();
  await expect.poll(() => place(picture(page, "shelf.png"))).toMatchObject({ height: 219 });
  const opened = page.context().waitForEvent("page");
  await button(page, "Open in browser").click();
  await expect(await opened).toHaveURL(/att_shelf/);
  await page.bringToFront();
  await page.keyboard.press("Escape");
  await expect(lightbox(page)).toHaveCount(0);

  await page.route("**/attachments/att_shelf", (route) => route.abort());
  await chip.click();
  await expect(page.getByText("Couldn’t load the image")).toBeInViewport();
  await expect(button(page, "Open in browser")).toHaveCount(0);
  await button(page, "Previous image").click();
  await expect.poll(() => heard.at(-1)).toBe("notebook-beans.png, 1 / 2");
  await expect.poll(() => place(picture(page, "notebook"))).toMatchObject({ x: 14, height: 597 });

  // It stays while the chat behind it runs on, far beyond the row that opened it.
  const session = service.sessions.get("usr_mara", "ses_swap");
  for (let n = 1; n <= 200; n += 1) {
    service.sessions.append(session, "message", { role: "user", text: `Note ${n}` });
  }
  await expect(page.getByText("Note 200")).toBeAttached();
  await expect(picture(page, "notebook")).toBeVisible();
  await button(page, "Close").click();
  await expect(lightbox(page)).toHaveCount(0);
});

test("no press of “Next image” is lost to a pager that is slow to start", async ({ page }) => {
  await openChatAt(page, "ses_swap");
  await button(page, "morning.png").click();
  await expect.poll(() => place(picture(page, "morning.png"))).toEqual(FITTED);
  const pager = await picture(page, "morning.png").evaluateHandle((image) => {
    let outer: Element = image;
    while (!/auto|scroll/.test(getComputedStyle(outer).overflowX) && outer.parentElement)
      outer = outer.parentElement;
    return outer;
  });
  await button(page, "Next image").evaluate(async (next: HTMLElement, pager) => {
    next.click();
    // The first word of its journey, before it has moved by a point.
    pager.dispatchEvent(new Event("scroll"));
    await new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)));
    next.click();
  }, pager);
  await expect.poll(() => place(picture(page, "autumn.png"))).toEqual(FITTED);
  await expect(lightbox(page).getByText("3 / 4")).toBeVisible();
});
