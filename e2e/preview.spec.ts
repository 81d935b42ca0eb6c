import { expectAccessible } from "./accessible";
import { button, write } from "./controls";
import { expect, test } from "./journey";
import { openChatAt } from "./openChatAt";

test("the agent's site opens beside the chat, keeps its own history and sends other sites outside", async ({
  page,
}) => {
  await openChatAt(page, "ses_seeds");
  const address = page.getByLabel("Address");
  const site = page.frameLocator("iframe");
  await button(page, "Preview").last().click();
  await site.getByText("Broad bean").click();
  await expect(address).toHaveValue("localhost:5173/?jar=4");
  await page.keyboard.press("Escape");
  await expect(address).toHaveValue("localhost:5173");
  await site.getByRole("searchbox").fill("tomasz");
  await site.getByRole("button", { name: "Search" }).click();
  await expect(address).toHaveValue("localhost:5173/?words=tomasz");
  await site.getByRole("link", { name: "About" }).click();
  const outside = page.context().waitForEvent("page");
  await site.getByRole("link", { name: "the list" }).click();
  await (await outside).close();
  await expect(address).toHaveValue("localhost:5173/about.html");
  await expectAccessible(page);

  // Escape goes back through the pages, and then out. The browser's own Back is only for screens.
  await site.getByRole("link", { name: "All jars" }).click();
  await expect(address).toHaveValue("localhost:5173");
  for (const shown of ["/about.html", "/?words=tomasz", ""]) {
    await page.keyboard.press("Escape");
    await expect(address).toHaveValue(`localhost:5173${shown}`);
  }
  await page.keyboard.press("Escape");
  await expect(address).toBeHidden();
  await button(page, "Preview").last().click();
  await site.getByText("Broad bean").click();
  await expect(address).toHaveValue("localhost:5173/?jar=4");
  await button(page, "Reload").click();
  await expect(site.getByText("Brought by Jonas.")).toBeVisible();
  await page.goBack();
  await expect(address).toBeHidden();
  await expect(page).toHaveURL(/chat\/ses_seeds$/);
  await page.goBack();
  await expect(page).toHaveURL(/\/$/);
});

test("a dev server that the agent starts gets its card; a dead one says so until it is back", async ({
  page,
  service,
}) => {
  await openChatAt(page, "ses_packets");
  await write(page, "Start the dev server.");
  await expect(page.getByText("localhost:3000")).toBeVisible();
  // A browser tries again by itself when a connection that it had kept open breaks.
  service.trouble.call({ operation: "site.Page", cut: true, times: 99 });
  await page.getByRole("link", { name: "Open the start page" }).click();
  await expect(page.getByText("Can’t connect right now")).toBeVisible();
  service.trouble.clear();
  await button(page, "Retry now").click();
  await expect(page.frameLocator("iframe").getByText("Broad bean")).toBeVisible();
});
