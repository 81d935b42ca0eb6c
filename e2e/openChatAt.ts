import { expect, type Page } from "@playwright/test";
import { signIn } from "./signIn";

/** Signs in and follows a link to a session. */
export async function openChatAt(page: Page, sessionId: string, person?: string): Promise<void> {
  await page.goto("/");
  await signIn(page, person);
  await expect(page.getByRole("button", { name: "Menu", exact: true })).toBeVisible();
  await page.goto(`/chat/${sessionId}`);
}
