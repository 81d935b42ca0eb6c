import type { Locator } from "@playwright/test";
import { button, write } from "./controls";
import { expect, test } from "./journey";
import { visit } from "./visit";

/*
 * Windows' contrast themes take all backgrounds and shadows away. What only they draw must be seen all
 * the same.
 */

test.use({ contextOptions: { forcedColors: "active" } });

const picture = async (control: Locator) =>
  (await control.screenshot({ animations: "disabled" })).toString("base64");

/** Whether a control leaves anything on the page at all. */
async function isSeen(control: Locator): Promise<boolean> {
  const drawn = await picture(control);
  await control.evaluate((element) => element.style.setProperty("opacity", "0"));
  const empty = await picture(control);
  await control.evaluate((element) => element.style.removeProperty("opacity"));
  return drawn !== empty;
}

for (const colorScheme of ["light", "dark"] as const) {
  test.describe(`in a ${colorScheme} contrast theme`, () => {
    test.use({ colorScheme, pace: 1 });

    test("Stop, switches, the chosen tab and the map’s slider can be seen", async ({ page }) => {
      await visit(page, "/chat/ses_tides");
      await write(page, "Look at the checkout");
      expect(await isSeen(button(page, "Stop")), "Stop").toBe(true);

      await button(page, "Task summary").click();
      const tab = page.getByRole("tab", { name: "Files" });
      const pictures: string[] = [];
      for (const chosen of ["Files", "Changes"]) {
        await page.getByRole("tab", { name: chosen }).click();
        await expect(tab).toHaveAttribute("aria-selected", String(chosen === "Files"));
        await page.mouse.move(0, 0);
        pictures.push(await picture(tab));
      }
      expect(new Set(pictures).size, "looks of a tab").toBe(2);

      await visit(page, "/chat/ses_seeds");
      await button(page, "Conversation map").press("Enter");
      expect(await isSeen(page.getByRole("slider")), "the slider").toBe(true);

      await page.goto("/design-system");
      for (const checked of [true, false]) {
        const control = page.getByRole("switch", { checked }).first();
        expect(await isSeen(control), `a switch, ${checked}`).toBe(true);
      }
    });
  });
}
