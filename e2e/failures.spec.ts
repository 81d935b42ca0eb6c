import type { Page } from "@playwright/test";
import { button } from "./controls";
import { expect, test } from "./journey";
import { visit } from "./visit";

const NEWSLETTER = "Publish the March newsletter";
const TIDES = "Why the tide clock is late";

/** Only the screen on top has roles; those beneath it are hidden. */
const failure = (page: Page) =>
  page.getByRole("alert").filter({ hasText: "This page couldn’t be shown" });

test("a record that a screen can't render costs that screen, until the record is good", async ({
  page,
  service,
  expectedErrors,
}) => {
  expectedErrors.push(/^TypeError: .*trim is not a function/);
  await visit(page, "/");
  await expect(button(page, "Menu")).toBeVisible();
  const session = service.sessions.get("usr_mara", "ses_newsletter");
  session.change({ title: 7 as never });
  await page.goto("/sessions");
  await expect(failure(page)).toBeVisible();
  await expect(page.getByRole("heading", { name: "Sessions" })).toBeVisible();
  await expect(page.getByText("is not a function")).toHaveCount(0);
  await button(page, "Retry").click();
  await expect(failure(page)).toBeVisible();

  // Home, search and menu list the same session. They leave it out, and lead to all the others.
  await button(page, "Back").last().click();
  await expect(page).toHaveURL(/:\d+\/$/);
  await expect(page.getByRole("button", { name: TIDES })).toBeVisible();
  await button(page, "Search").click();
  const search = page.getByRole("dialog", { name: "Search" });
  await expect(search.getByRole("button", { name: TIDES })).toBeVisible();
  await page.keyboard.press("Escape");
  await button(page, "Menu").click();
  await button(page, "Sessions").click();
  await expect(failure(page)).toBeVisible();

  // No event tells of the change, so Retry has to ask for it.
  session.change({ title: NEWSLETTER });
  await button(page, "Retry").click();
  await expect(page.getByRole("button", { name: NEWSLETTER })).toBeVisible();
  await button(page, "Back").click();
  await expect(page.getByText("Used today")).toBeVisible();
  await expect(page.getByRole("button", { name: NEWSLETTER })).toBeVisible();
});

test("no link leaves the app blank", async ({ page, baseURL }) => {
  const field = page.getByRole("dialog", { name: "New session" }).getByRole("textbox");
  const follow = async (link: string) => {
    // A page that is left while it renews its token loses the sign-in: wait for the first data.
    const data = page.waitForResponse((reply) => new URL(reply.url()).pathname === "/v1/projects");
    await page.goto(baseURL + link);
    await data;
  };
  await visit(page, "/");
  await expect(button(page, "Menu")).toBeVisible();
  for (const [link, text] of [
    ["/new?text=a&text=b", "a"],
    ["/new?text", ""],
    ["/new?text=100%&__proto__=a&__proto__=b&valueOf=c", "100%"],
    ["//new?text=c", "c"],
  ] as const) {
    await follow(link);
    await expect(field).toHaveValue(text);
  }

  await follow("/chat/ses_newsletter?sessionId=other&title=a&title=b");
  await expect(page.getByRole("heading", { level: 1, name: NEWSLETTER })).toBeVisible();
  await follow("/settings?screen=DesignSystem&screen=b&params=c&state=d");
  await expect(page.getByRole("radio", { name: "Dark" })).toBeVisible();
  await follow("/chat/%E0");
  await expect(page.getByText("Used today")).toBeVisible();
});
