import type { LocalService } from "@local-service/localService";
import type { Page } from "@playwright/test";
import { expectAccessible } from "./accessible";
import { acceptRisks, button, write } from "./controls";
import { expect, test } from "./journey";
import { visit } from "./visit";

const radio = (page: Page, name: string) =>
  page.getByRole("radio", { name: new RegExp(`^${name}`) });
const sheet = (page: Page, name: string) => page.getByRole("dialog", { name, exact: true });
/** A chip or a row, by the word before its value. */
const open = (page: Page, name: string) =>
  page.getByRole("button", { name: new RegExp(`^${name}`) }).click();

const sessionOf = ({ sessions }: LocalService, id: string) => sessions.get("usr_mara", id);

test("model, source and effort change in an open chat, once the agent lets them", async ({
  page,
  service,
}) => {
  const session = sessionOf(service, "ses_tides");
  await visit(page, "/chat/ses_tides");
  await button(page, "Select model: Sonnet 5 · Medium").click();
  await expect(radio(page, "Opus with long context")).toBeDisabled();
  await radio(page, "Opus 5").click();
  await open(page, "Source");
  await expect(radio(page, "ChatGPT at work")).toContainText("Can’t run Radiza Duze");
  await radio(page, "Claude").click();
  await expect(page.getByText("Uses your Claude Pro subscription.")).toBeVisible();
  await open(page, "Effort");
  await page.getByRole("switch", { name: "Radazevid" }).click();
  await page.keyboard.press("Escape");
  await expect(page.getByText("Medium · Radazevid")).toBeVisible();
  await open(page, "Effort");
  await radio(page, "Max").click();

  service.sessions.change(session, { state: "running" });
  await button(page, "Done").click();
  await expect(page.getByText("Can’t switch while the agent is working.")).toBeVisible();
  await expect(radio(page, "Opus 5")).toBeChecked();
  expect(session.record.model).toBe("claude-sonnet-5");

  service.sessions.change(session, { state: "idle" });
  const details = { reason: "machine_offline" };
  service.trouble.call({ operation: "session.PreviewSwitchModel", code: "CONFLICT", details });
  await button(page, "Done").click();
  await expect(page.getByText("The device isn’t online.")).toBeVisible();
  await button(page, "Done").click();
  await expect(sheet(page, "Select model")).toHaveCount(0);
  await expect(button(page, "Select model: Opus 5 · Max")).toBeVisible();
  await expect(page.getByText(/switched to .*opus/i)).toBeVisible();
  expect(session.record).toMatchObject({ source_ref: "sub_claude", radazevid: true });

  // The next new session begins with what was picked here.
  await page.goto("/new");
  await open(page, "Select model");
  await expect(radio(page, "Opus 5")).toBeChecked();
  await expect(page.getByRole("button", { name: /^Effort/ })).toContainText("Max");
});

test("a conversation that is too long for the new model is compacted only with consent", async ({
  page,
  service,
}) => {
  const session = sessionOf(service, "ses_seeds");
  await visit(page, "/chat/ses_seeds");
  await open(page, "Select model");
  await radio(page, "Haiku 5").click();
  await button(page, "Done").click();
  await button(page, "Cancel").click();
  await expect(radio(page, "Haiku 5")).toBeChecked();
  expect(session.record.model).toBe("claude-sonnet-5");

  await button(page, "Done").click();
  await button(page, "Switch").click();
  await expect(button(page, "Select model: Haiku 5")).toBeVisible();
  await expect(page.getByText(/Chat compacted — switched to .*haiku.* · Plus/i)).toBeVisible();
});

test("a session whose subscription has gone goes on with another source", async ({
  page,
  service,
}) => {
  const session = sessionOf(service, "ses_tides");
  const onClaude = { credential_source: "user_subscription", source_ref: "sub_claude" };
  service.sessions.change(session, onClaude);
  await visit(page, "/chat/ses_tides");
  service.models.of("usr_mara").accounts.disconnect("sub_claude");
  await write(page, "Who are you?");
  await expect(page.getByText("This agent has no sign-in credentials")).toBeVisible();

  await open(page, "Select model");
  await expect(page.getByText("This model isn’t in your sources any more.")).toBeVisible();
  await button(page, "Source Choose").click();
  await radio(page, "Plus").click();
  await expect(page.getByText("Included in Plus.")).toBeVisible();
  await button(page, "Done").click();
  await expect(sheet(page, "Select model")).toHaveCount(0);
  expect(session.record.credential_source).toBe("managed_quota_key");
  await write(page, "Who are you?");
  await expect(page.getByText("I’m the stand-in agent")).toBeVisible();
});

test("models that couldn't be loaded can be asked for again", async ({ page, service }) => {
  service.trouble.call({ operation: "catalog.ListModelChoices", code: "FORBIDDEN", times: 99 });
  await visit(page, "/chat/ses_tides");
  await open(page, "Select model");
  await expect(button(page, "Retry")).toBeVisible();
  service.trouble.clear();
  await button(page, "Retry").click();
  await expect(radio(page, "Sonnet 5")).toBeChecked();
});

test("the permission mode changes when the service agrees, and a late answer closes nothing else", async ({
  page,
  service,
}) => {
  const operation = "session.SetPermissionMode";
  await visit(page, "/chat/ses_tides");
  await button(page, "Permissions: Approve for me").click();
  service.trouble.call({ operation, code: "FORBIDDEN" });
  await radio(page, "Ask for approval").click();
  await expect(page.getByRole("alert")).toBeVisible();
  await expect(radio(page, "Approve for me")).toBeChecked();

  service.trouble.call({ operation, hold: true });
  const answered = page.waitForResponse((reply) => reply.request().method() === "PUT");
  await radio(page, "Full access").click();
  await expect(radio(page, "Ask for approval")).toBeDisabled();
  await button(page, "Close").click();
  await open(page, "Select model");
  await expect(radio(page, "Sonnet 5")).toBeChecked();
  service.trouble.clear();
  await (await answered).finished();
  await open(page, "Source");
  await button(page, "Back").click();
  await button(page, "Done").click();
  await expect(button(page, "Permissions: Full access")).toBeVisible();
});

test("a permission mode that the app doesn’t know is none of those it offers, and each can be chosen", async ({
  page,
  service,
}) => {
  const session = sessionOf(service, "ses_tides");
  service.sessions.change(session, { permission_mode: "unheard_of" });
  await visit(page, "/chat/ses_tides");
  await button(page, "Permissions: Other").click();
  await expect(page.getByRole("radio", { checked: true })).toHaveCount(0);
  await radio(page, "Ask for approval").click();
  await expect(button(page, "Permissions: Ask for approval")).toBeVisible();
  expect(session.record.permission_mode).toBe("ask");
});

test("on the user's own machine full access is asked about first, and its policy may rule it out", async ({
  page,
  service,
}) => {
  const session = sessionOf(service, "ses_tides");
  service.sessions.change(session, { tool_exec_site: "local_device", permission_cap: "auto" });
  await visit(page, "/chat/ses_tides");
  await open(page, "Permissions");
  await expect(radio(page, "Full access")).toBeDisabled();
  await expect(radio(page, "Full access")).toContainText("Limited by the machine’s policy");

  service.sessions.change(session, { permission_cap: "full" });
  await radio(page, "Full access").click();
  await expect(page.getByText("delete any file on this device")).toBeVisible();
  await button(page, "Cancel").click();
  await expect(radio(page, "Approve for me")).toBeChecked();
  await radio(page, "Full access").click();
  await button(page, "Confirm").click();
  await expect(button(page, "Permissions: Full access")).toBeVisible();
  expect(session.record.permission_mode).toBe("full");
});

test("a new session runs with exactly what its sheets showed", async ({ page }) => {
  await visit(page, "/new");
  await open(page, "Select model");
  await open(page, "Harness");
  await radio(page, "Codex").click();
  await expect(radio(page, "GPT-6$")).toBeChecked();
  await open(page, "Harness");
  await radio(page, "Radiza Duze").click();
  await radio(page, "Opus 5").click();
  await expect(page.getByRole("button", { name: /^Effort/ })).toContainText("High");
  await button(page, "Done").click();
  await button(page, "Permissions: Full access").click();
  await radio(page, "Ask for approval").click();

  await sheet(page, "New session").getByRole("textbox").fill("Count the benches.");
  await button(page, "Start").click();
  await acceptRisks(page);
  await expect(button(page, "Select model: Opus 5 · High")).toBeVisible();
  await expect(sheet(page, "New session")).toHaveCount(0);
  await expect(button(page, "Permissions: Ask for approval")).toBeVisible();
});

test("an answer is reported once, however often it is pressed, and a refusal keeps what was written", async ({
  page,
  service,
}) => {
  const operation = "report.CreateReport";
  const report = async () => {
    await page.getByRole("button", { name: "More", exact: true }).last().click();
    await page.getByRole("menuitem", { name: "Report this response" }).click();
  };
  const note = page.getByRole("textbox", { name: "Add details (optional)" });
  await visit(page, "/chat/ses_tides");
  await report();
  await expect(button(page, "Submit")).toBeDisabled();
  await expectAccessible(page);
  await radio(page, "Harmful content").click();
  await note.fill("  The café is closed at that hour.\n");
  service.trouble.call({ operation, code: "RATE_LIMITED" });
  await button(page, "Submit").click();
  await expect(page.getByText("Too many attempts. Wait a moment and try again.")).toBeVisible();
  service.trouble.call({ operation, code: "FORBIDDEN" });
  await button(page, "Submit").click();
  await expect(page.getByText("Couldn’t send the report. Try again.")).toBeVisible();
  await expect(radio(page, "Harmful content")).toBeChecked();

  await button(page, "Submit").dblclick();
  await expect(page.getByText("Thanks. We’ve received your report")).toBeVisible();
  await expect(sheet(page, "Report this response")).toHaveCount(0);
  expect(service.reports).toEqual([
    {
      user_id: "usr_mara",
      target_type: "message",
      session_id: "ses_tides",
      seq: expect.any(Number),
      reason: "harmful",
      note: "The café is closed at that hour.",
    },
  ]);

  await report();
  await radio(page, "Something else").click();
  await button(page, "Submit").click();
  await expect(page.getByText("You’ve already reported this response.")).toBeVisible();
  expect(service.reports).toHaveLength(1);
});

test("on a small phone the permissions open with the current one in sight", async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await visit(page, "/new");
  await button(page, "Permissions: Full access").click();
  await expect(page.getByRole("radio", { name: "Full access" })).toBeInViewport({ ratio: 1 });
});

test("in a window enlarged to 400 % a new session can be written and started", async ({ page }) => {
  await page.setViewportSize({ width: 320, height: 256 });
  await visit(page, "/new");
  const dialog = sheet(page, "New session");
  await expect(button(page, "Start")).toBeInViewport({ ratio: 1 });
  await dialog.getByRole("textbox").fill("Count the benches.");
  await expect(dialog.getByRole("textbox")).toBeInViewport();
  await button(page, "Start").click();
  await acceptRisks(page);
  await expect(dialog).toHaveCount(0);
});
