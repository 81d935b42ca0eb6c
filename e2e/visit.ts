import type { Page } from "@playwright/test";
import { button } from "./controls";
import { signIn } from "./signIn";

/** Signs in and follows a link into the app. */
export async function visit(page: Page, path: string, person?: string): Promise<void> {
  await page.goto("/");
  await signIn(page, person);
  // A busy machine may take its time to start the app.
  await button(page, /^(Menu|菜单)$/).waitFor();
  await page.goto(path);
}
