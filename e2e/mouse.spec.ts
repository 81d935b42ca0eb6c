import type { FrameLocator, Locator, Page } from "@playwright/test";
import { atRest } from "./atRest";
import { acceptRisks, answer, button } from "./controls";
import { expect, test } from "./journey";
import { visit } from "./visit";

/** Drags the middle of something sideways, and lets go wherever that ends. */
async function dragAside(page: Page, what: Locator, distance: number) {
  const { x, y, width, height } = (await what.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
  const middle = { x: x + width / 2, y: y + height / 2 };
  await atRest(page, [middle.x, middle.y]);
  await page.mouse.move(middle.x, middle.y);
  await page.mouse.down();
  await page.mouse.move(middle.x + distance, middle.y, { steps: 8 });
  await page.mouse.up();
}

test.describe("in a wide window", () => {
  test.use({ viewport: { width: 1440, height: 900 } });

  const inPhone = (page: Page) => page.frameLocator("iframe");
  const key = (phone: FrameLocator, name: string) =>
    phone.getByRole("button", { name, exact: true });

  async function comeIn(page: Page) {
    await page.goto("/");
    const opened = page.context().waitForEvent("page");
    await inPhone(page).getByRole("button", { name: "Continue with" }).click();
    const gateway = await opened;
    await gateway.getByText("Mara Lindqvist").click();
    await gateway.getByRole("button", { name: "Continue" }).click();
  }

  test("the phone stays within a window that is made narrow, or zoomed", async ({ page }) => {
    await page.goto("/");
    const phone = page.locator("iframe");
    for (const width of [700, 475, 320]) {
      await page.setViewportSize({ width, height: 600 });
      const box = await phone.boundingBox();
      expect(box?.x).toBeGreaterThanOrEqual(0);
      expect((box?.x ?? 0) + (box?.width ?? width + 1)).toBeLessThanOrEqual(width);
    }
  });

  test("the first walk needs nothing but the mouse", async ({ page }) => {
    // It is as long as three others.
    test.slow();
    const phone = inPhone(page);
    await comeIn(page);
    await key(phone, "Ask or start a task…").click();
    await key(phone, "Voice input").click();
    const field = phone.getByRole("textbox", { name: "What should we work on?" });
    await expect(field).toHaveValue(/which ones fail\.$/);
    await key(phone, "Start").click();
    await acceptRisks(phone);
    await expect(phone.getByText("All 24 tests pass")).toBeVisible();

    const goHome = async () => {
      await key(phone, "Menu").click();
      await key(phone, "Home").click();
    };
    await goHome();
    // What the sentence starts asks for nothing; another agent is waiting.
    await phone.getByRole("button", { name: "Publish the March newsletter" }).click();
    await answer(key(phone, "Approve"));
    await expect(key(phone, "Approve")).toHaveCount(0);
    await goHome();
    await phone.getByRole("button", { name: /^Run the tests again/ }).click();
    await phone.getByRole("heading", { name: /^Run the tests again/, level: 1 }).click();
    await phone.getByRole("menuitem", { name: "Pin" }).click();
    await expect(phone.getByRole("alert")).toContainText("Pinned");
  });

  test("Back and Forward hold after a reload too", async ({ page }) => {
    const phone = inPhone(page);
    await comeIn(page);
    await phone.getByRole("button", { name: "Why the tide clock is late" }).click();
    const chat = phone.getByRole("heading", { name: "Why the tide clock is late" });
    await chat.getByRole("button").click();
    await expect(phone.getByRole("menu")).toBeVisible();
    await page.reload();
    await expect(chat).toBeVisible();
    await page.goBack();
    await expect(phone.getByText("Used today")).toBeInViewport();
    await expect(chat).toHaveCount(0);
    await expect(page).toHaveURL(/:\d+\/$/);
    await page.goForward();
    await expect(chat).toBeVisible();
    await expect(page).toHaveURL(/\/chat\/ses_tides$/);
  });
});

test("what scrolls sideways is dragged and turned by the wheel, and a drag is no press", async ({
  page,
}) => {
  await visit(page, "/");
  const first = page.getByText("seed-library", { exact: true });
  const eighth = page.getByText("reading-room");
  await dragAside(page, first, -70);
  await expect(first).not.toBeInViewport({ ratio: 1 });
  await page.mouse.wheel(0, 2400);
  await expect(eighth).toBeInViewport({ ratio: 1 });
  await page.mouse.wheel(0, -2400);
  await expect(first).toBeInViewport({ ratio: 1 });

  await button(page, "Ask or start a task…").click();
  const sheet = page.getByRole("dialog", { name: "New session" });
  await button(page, "No project").click();
  const project = page.getByRole("menuitem", { name: "seed-library" });
  await project.click();
  const chip = sheet.getByRole("button", { name: "seed-library", exact: true });
  await dragAside(page, chip, -120);
  await expect(sheet.getByText("main")).toBeInViewport({ ratio: 1 });
  await expect(project).toHaveCount(0);
  await chip.click();
  await expect(project).toBeVisible();
});
