import type { Page } from "@playwright/test";
import { beSignedIn } from "./signedIn";

/** Follows a link into the app, signed in. */
export async function visit(page: Page, path: string, person?: string): Promise<void> {
  await beSignedIn(page, person);
  await page.goto(path);
}
