import type { Page } from "@playwright/test";

/** Presses what opens an outside page in a tab of its own, and gives that tab. */
export async function openTab(page: Page, press: () => Promise<void>): Promise<Page> {
  const opened = page.context().waitForEvent("page");
  await press();
  // On a slow machine the browser has forgotten the press by then, and the app asks for another.
  const asked = (page.frames()[1] ?? page)
    .getByRole("alertdialog")
    .getByRole("button", { name: /^(Open in browser|在浏览器中打开)$/ });
  asked.click({ timeout: 0 }).catch(() => {});
  const tab = await opened;
  await tab.getByRole("button").first().waitFor();
  return tab;
}
