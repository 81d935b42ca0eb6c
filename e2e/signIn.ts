import type { Frame, Page } from "@playwright/test";

/** Presses the login screen's button, and gives the gateway's page that it opens. */
export async function openSignIn(
  page: Page,
  app: Page | Frame = page,
  button: string | RegExp = /^Continue with|账号登录$/,
) {
  const opened = page.context().waitForEvent("page");
  await app.getByRole("button", { name: button }).click();
  return opened;
}

/** Signs somebody in on the gateway's page, whatever the language. */
export async function signIn(page: Page, person = "Mara Lindqvist"): Promise<void> {
  const gateway = await openSignIn(page);
  await gateway.getByText(person).click();
  await gateway.getByRole("button", { name: /^(Continue|继续)$/ }).click();
}

/** From home through the menu, whose entry says who is signed in. */
export async function openSettings(app: Page | Frame, person = "Mara Lindqvist"): Promise<void> {
  await app.getByRole("button", { name: "Menu" }).click();
  await app.getByRole("button", { name: `${person} · Settings` }).click();
}
