import { expectAccessible } from "./accessible";
import { answer, button, write } from "./controls";
import { expect, test } from "./journey";
import { openChatAt } from "./openChatAt";

test("a mended file is found in the summary, the patch and the project's files", async ({
  page,
}) => {
  await openChatAt(page, "ses_packets");
  await write(page, "Fix the failing test.");
  await expect(page.getByText("All 24 tests pass.")).toBeVisible();
  await page.getByText("Changed 2 files").click();
  await button(page, /^src\/opening-hours.ts/).click();
  await expect(page.getByText("+  atHour(day, 10);")).toBeVisible();
  await page.getByRole("tab", { name: "Files" }).click();
  await button(page, "src").click();
  await button(page, "opening-hours.ts").click();
  await expect(page.getByText("import { atHour")).toContainText("=>\n  atHour(day, 10);");

  // The panel opens again where it was left, also by a double click.
  await button(page, "Close").dblclick();
  await button(page, "Task summary").dblclick();
  await expect(page.getByRole("heading", { name: "Project files" })).toBeVisible();
});

test("whoever comes back from a file or a change finds the place again", async ({ page }) => {
  await openChatAt(page, "ses_seeds");
  // Its patch stands below those of five other files.
  await button(page, "site/pl.json").last().click();
  await expect(page.getByText('"Piękny Jaś"')).toBeInViewport();
  await page.getByRole("tab", { name: "Files" }).click();
  await button(page, "labels").click();
  const label = button(page, "jar-010.txt");
  await expect(label).not.toBeInViewport();
  await label.click();
  await expect(page.getByText("Jar 010")).toBeVisible();
  await page.keyboard.press("Escape");
  await expect(label).toBeInViewport();
  await page.keyboard.press("Escape");
  await expect(button(page, "labels")).toBeVisible();
  await page.keyboard.press("Escape");
  await expect(page.getByRole("tab", { name: "Files" })).toBeHidden();
});

test("files show as text, page or picture, and a failure gives its reason", async ({
  page,
  service,
}) => {
  await openChatAt(page, "ses_seeds");
  await button(page, "Task summary").click();
  await page.getByRole("tab", { name: "Files" }).click();
  await button(page, "notes").click();
  await button(page, "plant-names.txt").click();
  const note = page.getByText("Showing the first 256 KB.");
  await expect(note).toBeVisible();
  await expectAccessible(page);
  await expect(note).not.toBeInViewport();
  await page.locator('[tabindex="0"]').filter({ has: note }).last().press("End");
  await expect(note).toBeInViewport();
  await button(page, /^Back, /).click();
  await button(page, /^Back, /).click();
  await button(page, "site").click();
  await button(page, "index.html").click();
  const details = { reason: "runtime_outdated" };
  service.trouble.call({ operation: "preview.OpenFile", code: "ENV_NOT_READY", details });
  await button(page, "Preview").last().click();
  await expect(page.getByText("runtime is out of date")).toBeVisible();
  await page.route("**/site/index.html", (route) => route.abort(), { times: 1 });
  await button(page, "Retry").click();
  await expect(page.getByText("Couldn’t load the preview")).toBeVisible();
  await button(page, "Retry").click();
  await expect(page.frameLocator("iframe").getByText("Broad bean")).toBeVisible();
});

test.describe("with an agent that takes its time", () => {
  test.use({ pace: 0.2 });

  test("one sub-agent is stopped, and the main agent goes on", async ({ page, service }) => {
    await openChatAt(page, "ses_seeds");
    let goOn = service.agent.holdAfter("plan");
    await write(page, "A voucher counts twice at the checkout.");
    await expect(page.getByText("Reproducing it")).toBeVisible();
    goOn();
    goOn = service.agent.holdAfter("plan");
    await expect(page.getByText("Looking for others who count")).toBeVisible();
    goOn();
    goOn = service.agent.holdAfter("tool");
    await page.getByText("look for other callers").last().click();
    await button(page, "Stop this sub-agent").click();
    goOn();
    await expect(button(page, "Stop this sub-agent")).toBeHidden();
    await button(page, "All sub-agents").click();
    await expect(button(page, "look for other callers Stopped")).toBeVisible();
    await button(page, "Close").click();
    await expect(button(page, "Approve")).toBeVisible();
  });

  test("ten sub-agents stay in sight while any of them works", async ({ page, service }) => {
    await openChatAt(page, "ses_seeds");
    await write(page, "Translate the start page.");
    await expect(button(page, "Approve")).toBeVisible();
    const goOn = service.agent.holdAfter("tool");
    await answer(button(page, "Approve"));
    await expect(page.getByText("Allowed once")).toBeVisible();
    // While the first works, its name, steps and page stand for all.
    await button(page, /: Translate into Danish \d steps?$/).click();
    await button(page, "Stop this sub-agent").click();
    await button(page, "All sub-agents").click();
    await expect(button(page, "Translate into Danish Stopped")).toBeVisible();
    await button(page, "Close").click();
    // The others work on.
    const group = page.getByText("10 sub-agents", { exact: true });
    await expect(group).not.toHaveCSS("animation-name", "none");
    goOn();
    await expect(page.getByText("in ten more languages")).toBeVisible();
    await expect(group).toBeHidden();
  });
});
