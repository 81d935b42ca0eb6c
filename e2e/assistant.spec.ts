import type { Locator, Page } from "@playwright/test";
import { button } from "./controls";
import { expect, test } from "./journey";
import { visit } from "./visit";

const SLOW = { timeout: 40_000 };

const question = (page: Page) => page.getByRole("textbox", { name: "Ask the assistant" });
const openFromHome = (page: Page) => page.getByRole("link", { name: "Chat", exact: true }).click();

async function ask(page: Page, text: string): Promise<void> {
  await question(page).fill(text);
  await button(page, "Send").click();
}

test("an answer leads to a page, and changes settings once the reader agrees", async ({
  page,
  service,
}) => {
  await visit(page, "/");
  await openFromHome(page);
  const goOn = service.agent.holdAfter("thinking");
  await button(page, "Why did a schedule pause?").click();
  await expect(page.getByRole("main").getByText("Thinking…")).toBeVisible();
  goOn();
  await expect(page.getByText("Copy the weather log failed 3 times in a row")).toBeVisible();
  await expect(page.getByRole("main").getByText("Thinking…")).toHaveCount(0);
  await button(page, "Open Schedules").click();
  await expect(page.getByText("Look for dead links")).toBeVisible();
  await expect(question(page)).toHaveCount(0);

  await page.goBack();
  await button(page, "Menu").click();
  await button(page, "Assistant").first().click();
  await ask(page, "Can new sessions use a stronger model?");
  await expect(page.getByText("Not set → high")).toBeVisible();
  const configuration = service.configuration.of("usr_mara");
  const { instructions } = configuration.record ?? {};
  configuration.changedElsewhere = { reasoning_effort: "max" };
  await button(page, "Apply").click();
  await expect(
    page.getByText("Settings changed elsewhere. Check them and try again."),
  ).toBeVisible();
  await expect(page.getByText("max → high")).toBeVisible();
  await button(page, "Apply").click();
  await expect(page.getByText("Changed · Settings → Models & keys")).toBeVisible();
  expect(instructions).toBeTruthy();
  expect(configuration.record).toMatchObject({
    instructions,
    default_model: "claude-opus-5",
    reasoning_effort: "high",
  });
});

test("earlier chats are read in the history, and no list of sessions shows them", async ({
  page,
}) => {
  await visit(page, "/");
  await openFromHome(page);
  await ask(page, "Where is dark mode?");
  await expect(button(page, "Choose the display mode")).toBeVisible();
  await button(page, "New chat").click();
  await expect(page.getByText("How can I help?")).toBeVisible();
  await ask(page, "Which project was it?");
  await expect(page.getByText("You worked on")).toBeVisible();

  await button(page, "History").click();
  await page.keyboard.press("Escape");
  await expect(page.getByText("You worked on")).toBeVisible();
  await button(page, "History").click();
  await page.getByRole("button", { name: "Where is dark mode?" }).click();
  await expect(button(page, "Choose the display mode")).toBeVisible();
  await expect(question(page)).toHaveCount(0);
  await button(page, "Back to current chat").click();
  await expect(page.getByText("You worked on")).toBeVisible();
  await page.keyboard.press("Escape");
  await expect(question(page)).toHaveCount(0);

  await page.goto("/sessions");
  await expect(page.getByRole("button", { name: "Put the seed library online" })).toBeVisible();
  await expect(page.getByText("Where is dark mode?")).toHaveCount(0);
  await page.goto("/search");
  await page.getByRole("textbox").fill("invoices");
  await expect(page.getByRole("button", { name: "Move last year’s invoices" })).toBeVisible();
  await expect(page.getByText("Where are my invoices?")).toHaveCount(0);
});

test("bad actions are left out, and a question that fails isn’t lost", async ({
  page,
  service,
}) => {
  await visit(page, "/");
  await openFromHome(page);
  await ask(page, "Send me something hostile");
  await expect(button(page, "Open your projects")).toBeVisible();
  await expect(page.getByText("Think less")).toBeVisible();
  await expect(button(page, "Apply")).toHaveCount(1);
  await expect(page.getByText(/Forbidden|Elsewhere|Secret|Unknown|Broken|wb-action/)).toHaveCount(
    0,
  );

  await ask(page, "Please fail on purpose");
  await expect(page.getByText("The assistant lost its thread.")).toBeVisible();
  await expect(page.getByRole("main").getByText("Thinking…")).toHaveCount(0);

  service.trouble.call({ operation: "assistant.Ask", code: "RATE_LIMITED" });
  await ask(page, "Where are my invoices?");
  await expect(page.getByRole("alert")).toBeVisible();
  await expect(question(page)).toHaveValue("Where are my invoices?");
  await button(page, "Send").click();
  await button(page, "Open invoices").click();
  await expect(page.getByText("Open this on the web or desktop app")).toBeVisible();
});

test("a question that was refused keeps its place among the others", async ({ page, service }) => {
  await visit(page, "/");
  await openFromHome(page);
  await ask(page, "Where is dark mode?");
  await expect(button(page, "Choose the display mode")).toBeVisible();
  const assistant = service.assistant.of("usr_mara");
  assistant.reason = "env_not_running";
  await ask(page, "Which project was it?");
  const refusal = page.getByText(/^The assistant runs on your cloud computer/);
  await expect(refusal).toBeVisible();
  assistant.reason = undefined;
  await ask(page, "Where are my invoices?");
  const answer = button(page, "Open invoices");
  await expect(answer).toBeVisible();
  const top = async (place: Locator) => (await place.boundingBox())?.y ?? 0;
  expect(await top(button(page, "Choose the display mode"))).toBeLessThan(await top(refusal));
  expect(await top(refusal)).toBeLessThan(await top(page.getByText("Where are my invoices?")));
});

test.describe("at a human pace", () => {
  test.use({ pace: 1 });

  test("an answer that an outage breaks off is whole afterwards, once", async ({
    page,
    outage,
  }) => {
    await visit(page, "/");
    await openFromHome(page);
    await ask(page, "What can you do?");
    await expect(page.getByText("I’m the stand-in")).toBeVisible();
    outage.begin();
    outage.end();
    await expect(page.getByText("shows all that an answer can offer.")).toHaveCount(1, SLOW);
    await expect(page.getByText("I’m the stand-in")).toHaveCount(1);
  });
});
