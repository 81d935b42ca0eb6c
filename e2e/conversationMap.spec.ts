import type { Page } from "@playwright/test";
import { atRest } from "./atRest";
import { button } from "./controls";
import { expect, test } from "./journey";
import { visit } from "./visit";

test.use({ scenario: "long" });

const slider = (page: Page) => page.getByRole("slider");
const readAs = (page: Page) => slider(page).getAttribute("aria-valuenow").then(Number);

test("the map of a long chat takes it to the first turn, and later there again", async ({
  page,
}) => {
  // Twenty thousand events have to come first.
  test.slow();
  await visit(page, "/chat/ses_long");
  await expect(button(page, "Conversation map")).toContainText(/\d{4}/, { timeout: 60_000 });

  for (const way of ["keys", "mouse"]) {
    const map = button(page, "Conversation map");
    await (way === "keys" ? map.press("Enter") : map.click());
    await expect(slider(page)).toBeVisible();
    const turns = await readAs(page);
    await expect(slider(page)).toHaveAttribute("aria-valuetext", `Turn ${turns} of ${turns}`);
    if (way === "keys") {
      await slider(page).press("ArrowLeft");
      await expect.poll(() => readAs(page)).toBe(turns - 1);
      await slider(page).press("Home");
    } else {
      // The sheet still slides up.
      await atRest(page, [206, 700]);
      const box = await slider(page).boundingBox();
      if (!box) throw new Error("The slider isn't drawn.");
      const middle = box.y + box.height / 2;
      await page.mouse.move(box.x + box.width / 2, middle);
      await page.mouse.down();
      await expect.poll(() => readAs(page)).toBeLessThan(turns);
      await page.mouse.move(box.x - 20, middle, { steps: 5 });
      await page.mouse.up();
    }
    await expect.poll(() => readAs(page)).toBe(1);
    const first = await page.getByRole("button", { name: /^1 · / }).textContent();
    const words = first?.replace("1 · ", "") ?? "";
    await button(page, "Jump to this turn").click();
    await expect(page.getByRole("dialog")).toHaveCount(0);
    // The same words come again in later turns, and the list holds its oldest row last.
    await expect(page.getByText(words).last()).toBeInViewport();
    await expect(page.locator(":focus")).toHaveText(words);

    // The newest end is left and found again, so that the second jump has somewhere to go.
    if (way === "keys") {
      await page.getByRole("textbox", { name: "Message", exact: true }).fill("Thanks");
      await button(page, "Send").click();
      await expect(page.getByText(words).last()).not.toBeInViewport();
      // The map counts the message once the service has it, and would else grow while it is open.
      await expect(map).toContainText(String(turns + 1));
    }
  }
  await page.goBack();
  await expect(page).toHaveURL("/");
});
