import { expectAccessible } from "./accessible";
import { button, message, pressUntil, write } from "./controls";
import { expect, test } from "./journey";
import { openChatAt } from "./openChatAt";

test("a queued message is asked beside the task, and its answer is whole though the sheet was closed", async ({
  page,
  service,
}) => {
  await openChatAt(page, "ses_tides");
  const goOn = service.agent.holdAfter("tool");
  await write(page, "Fix the failing test.");
  await write(page, "How late is the clock?", "Queue");
  await button(page, "Queued message").click();
  await page.getByRole("menuitem", { name: "Move to side chat" }).click();
  const question = page.getByRole("textbox", { name: "Side chat message" });
  await expect(question).toHaveValue("How late is the clock?");

  const answerOn = service.sideChats.holdAfter("delta");
  await button(page, "Send side chat").click();
  await expect(page.getByText("This is beside")).toBeVisible();
  await question.fill("Not sent yet");
  await button(page, "Close").click();
  await expect(question).toBeHidden();
  answerOn();
  goOn();
  await expect(page.getByText("All 24 tests pass.")).toBeVisible();

  await button(page, "Task summary").click();
  await page.getByRole("tab", { name: "Side chat" }).click();
  await expect(page.getByText("has written this beforehand.")).toBeVisible();
  await expect(question).toHaveValue("Not sent yet");

  service.sideChats.trouble = { fail: "context_too_long" };
  await button(page, "Send side chat").click();
  await expect(page.getByText("The conversation is too long for a side chat.")).toBeVisible();
  const held = service.sideChats.holdAfter("tool");
  await button(page, "Retry").click();
  await expect(page.getByText("Thinking…")).toBeVisible();
  await pressUntil(button(page, "Stop side chat"), button(page, "Send side chat"));
  held();
  await expect(page.getByText("Not sent yet")).toBeVisible();
});

test("a message that can’t move to a side chat is back in the composer", async ({
  page,
  service,
}) => {
  await openChatAt(page, "ses_tides");
  service.agent.holdAfter("tool");
  await write(page, "Fix the failing test.");
  await write(page, "How late is the clock?", "Queue");
  await message(page).fill("Also this");
  service.trouble.call({ operation: "session.OpenSideChat", code: "LIMIT_EXCEEDED" });
  await button(page, "Queued message").click();
  await page.getByRole("menuitem", { name: "Move to side chat" }).click();
  await expect(page.getByText("Couldn’t open a side chat")).toBeVisible();
  await button(page, "Close").click();
  await expect(message(page)).toHaveValue("Also this\nHow late is the clock?");
});

test("a slash command is found, picked and followed", async ({ page }) => {
  await openChatAt(page, "ses_tides");
  await message(page).pressSequentially("/");
  await expect(page.getByText("Source machine is offline")).toBeVisible();
  await expectAccessible(page);
  await message(page).pressSequentially("VIEW");
  await page.getByRole("button", { name: "/review" }).click();
  await expect(message(page)).toBeFocused();
  await page.keyboard.type("src");
  await expect(message(page)).toHaveValue("/review src");
  await button(page, "Send").click();
  await expect(page.getByText("That was a slash command")).toBeVisible();
});
