import { mara } from "@local-service/accounts/people";
import type { Page } from "@playwright/test";
import { acceptRisks, button, swipe, write } from "./controls";
import { expect, test } from "./journey";
import { leaveAndReturn } from "./putAway";
import { storedData } from "./storedData";
import { visit } from "./visit";

const alert = (page: Page) => page.getByRole("alert");
const model = (page: Page, name: string) => page.getByText(name, { exact: true });

test("the plan’s models are removed and added, and new sessions offer just those", async ({
  page,
  service,
}) => {
  await visit(page, "/settings/models");
  await page.getByRole("button", { name: "9 models in the picker" }).click();

  service.trouble.call({ operation: "account.UpdateByok", code: "INTERNAL" });
  await swipe(page, model(page, "gpt-6-mini"));
  await button(page, "Remove model gpt-6-mini").click();
  await expect(alert(page)).toHaveText("Couldn’t save. Try again.");
  await swipe(page, model(page, "gpt-6-mini"));
  await button(page, "Remove model gpt-6-mini").click();
  await expect(model(page, "gpt-6-mini")).toHaveCount(0);
  // By keyboard there is no swiping.
  await button(page, "Remove model glm-6").press("Enter");
  await expect(model(page, "glm-6")).toHaveCount(0);

  await button(page, "Add models").click();
  await page.getByRole("textbox").fill("codex");
  await button(page, "Add model GPT-6 Codex").click();
  await expect(page.getByText("Added", { exact: true })).toBeVisible();
  await button(page, "Back").last().click();
  await expect(model(page, "gpt-6-codex")).toBeVisible();

  await page.goto("/new");
  await page.getByRole("button", { name: /^Select model/ }).click();
  await page.getByRole("button", { name: /^Harness/ }).click();
  await page.getByRole("radio", { name: "Codex" }).click();
  await expect(page.getByRole("radio", { name: /^GPT-6/ })).toHaveText([/^GPT-6$/, "GPT-6 Codex"]);
});

test("a chosen model that is removed before the start leaves the session to another one", async ({
  page,
  service,
}) => {
  const field = page.getByRole("textbox", { name: "What should we work on?" });
  const chosen = (name: string) => page.getByRole("button", { name: `Select model: ${name}` });
  const { planKey, accounts } = service.models.of(mara.user_id);
  await visit(page, "/");
  await button(page, "Ask or start a task…").click();
  await chosen("claude-sonnet-5").click();
  await page.getByRole("button", { name: /^Harness/ }).click();
  await page.getByRole("radio", { name: "Pi" }).click();
  await page.getByRole("radio", { name: "GLM-6" }).click();
  await button(page, "Done").click();
  await expect(chosen("glm-6")).toBeVisible();
  await button(page, "Close").click();
  planKey.update({ models: ["claude-sonnet-5", "claude-opus-5", "gemini-4-pro"] });

  await button(page, "Ask or start a task…").click();
  await chosen("claude-sonnet-5").click();
  await expect(page.getByRole("radio", { name: "Sonnet 5" })).toBeChecked();
  await page.getByRole("radio", { name: "Opus 5" }).click();
  await page.getByRole("button", { name: /^Source/ }).click();
  await page.getByRole("radio", { name: /^Claude/ }).click();
  await button(page, "Done").click();
  await expect(chosen("claude-opus-5")).toBeVisible();
  await button(page, "Close").click();
  accounts.disconnect("sub_claude");

  await button(page, "Ask or start a task…").click();
  await field.fill("Count the chairs");
  await button(page, "Start").click();
  await acceptRisks(page);
  await expect(page.getByRole("heading", { level: 1, name: "Count the chairs" })).toBeVisible();
  expect(service.sessions.ownedBy(mara.user_id).at(-1)?.record).toMatchObject({
    model: "claude-opus-5",
    credential_source: "managed_quota_key",
  });
});

test("a model that only a subscription can run goes on starting on it", async ({
  page,
  service,
}) => {
  const models = service.models.of(mara.user_id);
  const started = () => service.sessions.ownedBy(mara.user_id).at(-1)?.record;
  const onClaude = { model: "claude-opus-5-long", credential_source: "user_subscription" };
  await visit(page, "/new");
  await page.getByRole("button", { name: "Select model: claude-sonnet-5" }).click();
  await expect(page.getByRole("radio", { name: "Opus with long context" })).toBeDisabled();
  await page.getByRole("button", { name: /^Source/ }).click();
  await page.getByRole("radio", { name: /^Claude/ }).click();
  await page.getByRole("radio", { name: "Opus with long context" }).click();
  await button(page, "Done").click();
  // Started anew the app knows the model, and no longer who pays.
  const stored = async () => (await storedData(page)).join("\n");
  await expect.poll(stored).toMatch(/newSession\.prefs.*claude-opus-5-long/);
  await page.reload();
  const field = page.getByRole("textbox", { name: "What should we work on?" });
  await field.fill("Count the chairs");
  await button(page, "Start").click();
  await acceptRisks(page);
  await expect(page.getByRole("heading", { level: 1, name: "Count the chairs" })).toBeVisible();
  expect(started()).toMatchObject(onClaude);
  // Whoever leaves the page at once finds the message as a draft.
  await expect.poll(stored).not.toContain("Count the chairs");

  // On another device a session has begun with another model.
  models.lastChoice = models.requested("claude_code", {}).fields;
  await page.goto("/new");
  await page.getByRole("button", { name: "Select model: claude-opus-5-long" }).click();
  await expect(page.getByRole("button", { name: /^Source/ })).toContainText("Claude");
  await button(page, "Done").click();
  await field.fill("Count the tables");
  await button(page, "Start").click();
  await expect.poll(() => started()?.title).toBe("Count the tables");
  expect(started()).toMatchObject(onClaude);
});

test("what the plan has left, and until when it runs, shows as it stands by now", async ({
  page,
  service,
}) => {
  const plan = service.plan.of(mara.user_id);
  const usedUp = page.getByText("Plus model quota is used up");
  await visit(page, "/chat/ses_tides");
  await expect(page.getByText(/Nothing is broken/)).toBeVisible();
  plan.quota = { state: "limited" };
  await write(page, "Thanks");
  await expect(usedUp).toBeVisible();
  plan.quota = { state: "ok" };
  await leaveAndReturn(page);
  await expect(usedUp).toHaveCount(0);

  await page.goto("/computer");
  await expect(page.getByText("Renews")).toBeVisible();
  plan.cancel(Date.now() + 864e5);
  await leaveAndReturn(page);
  await expect(page.getByText("Ends")).toBeVisible();
});

test("the plan’s own list of models can be had back", async ({ page }) => {
  await visit(page, "/settings/models");
  await page.getByRole("button", { name: "9 models in the picker" }).click();
  await button(page, "Restore default models").click();
  await expect(alert(page)).toHaveText("Saved");
  await expect(model(page, "kimi-k4")).toBeVisible();
  await expect(button(page, "Restore default models")).toHaveCount(0);
});

test("whether turns move on is saved, unless it was changed elsewhere meanwhile", async ({
  page,
  service,
}) => {
  const operation = "account.SetManagedFallback";
  const moveOn = page.getByRole("switch", { name: "Move on automatically" });
  const promise = page.getByText("when the quota runs out, turns move on");
  await visit(page, "/settings/models");
  await expect(page.getByText("Included in your plan.")).toBeVisible();
  await expect(promise).toHaveCount(0);
  await page.getByRole("button", { name: "Usage priority" }).click();
  service.trouble.call({ operation, code: "CONFLICT" });
  await moveOn.click();
  await expect(alert(page)).toHaveText("Settings changed elsewhere and were refreshed · try again");
  await expect(moveOn).not.toBeChecked();
  await moveOn.click();
  await expect(page.getByText("the turn continues on the next one")).toBeVisible();
  await expect.poll(() => service.models.of(mara.user_id).fallback).toBe(true);
  await button(page, "Back").last().click();
  await expect(promise).toBeVisible();
});
