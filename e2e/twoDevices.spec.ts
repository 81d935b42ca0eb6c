/*
 * Plays one account on two devices and checks that the phone catches up with what happened while
 * it was away. A second browser context serves as the computer's counterpart in the first test; in
 * the others the service's records are changed directly, in place of another device. `putAway`
 * brackets the time in which the phone isn't looked at, and an installed clock lets hours go by at
 * once. The order matters: a change comes after the phone was put away and before it is taken up
 * again.
 */
import type { Page } from "@playwright/test";
import { acceptRisks, answer, button } from "./controls";
import { expect, test } from "./journey";
import { putAway } from "./putAway";
import { visit } from "./visit";

/** A connection that was lost comes back after a pause of the client's own choosing. */
const SLOW = { timeout: 40_000 };

const row = (page: Page, title: string) => page.getByRole("button", { name: title });

/** Makes an empty project and has an agent work in it that soon asks for an approval. */
async function startIn(page: Page, project: string, task: string): Promise<void> {
  await page.goto("/new-project");
  // The account is known once home, beneath the sheet, shows what it holds. Until then nothing is made.
  await expect(page.getByText("Recent")).toBeVisible();
  await page.getByRole("button", { name: /^Start empty/ }).click();
  await page.getByRole("textbox").last().fill(project);
  await button(page, "Create").click();
  // The heading shows that the project was made and opened, so the session below starts in it.
  await expect(page.getByRole("heading", { name: project })).toBeVisible();
  await button(page, "New session").last().click();
  await page.getByRole("textbox", { name: "What should we work on?" }).fill(task);
  await button(page, "Start").click();
}

test("a phone follows what happens on the computer: a new project, an approval, a deletion and a night", async ({
  page: computer,
  browser,
  baseURL,
  service,
}) => {
  // A context shares neither storage nor cookies with another one, so what the phone learns of the
  // computer's doings comes by way of the service.
  const context = await browser.newContext({ baseURL });
  const phone = await context.newPage();
  // Installed before the first load, so that the timers the page sets from its start on obey the
  // later jump.
  await phone.clock.install();
  await visit(phone, "/");
  await expect(phone.getByText("Recent")).toBeVisible();

  await visit(computer, "/");
  await startIn(computer, "kites", "Publish the kites");
  await acceptRisks(computer);
  await expect(row(phone, "Publish the kites").last()).toContainText("Needs input");
  await expect(row(phone, "kites").first()).toBeVisible();
  await answer(button(computer, "Approve"));
  await expect(row(phone, "Publish the kites").last()).not.toContainText("Needs input");

  // Else the agent would bring the deleted session back.
  const session = service.sessions.ownedBy("usr_mara").at(-1);
  await expect.poll(() => session?.state).toBe("idle");

  await putAway(phone, true);
  // Offline comes first, so that the phone can't connect again once the service has closed the
  // connections. 1001 is WebSocket's code for an end that is going away. The computer loses its
  // connection too, hence the longer wait for its approval below.
  await context.setOffline(true);
  service.hub.closeAll(1001);
  // Project and session are deleted in the service's records while the phone is cut off, so it has
  // to find out on its return.
  service.projects.get("usr_mara", session?.projectId ?? "").change({ state: "deleted" });
  if (session) service.sessions.change(session, { state: "deleted" });
  await startIn(computer, "lanterns", "Publish the lanterns");
  await expect(button(computer, "Approve")).toBeVisible(SLOW);

  // The jump fires timers that fell due once at most, much as after a sleep. It comes while the
  // phone is still offline and put away; the network returns next, and the user last.
  await phone.clock.fastForward("10:00:00");
  await context.setOffline(false);
  await putAway(phone, false);
  await expect(row(phone, "Publish the lanterns").last()).toContainText("Needs input", SLOW);
  await expect(row(phone, "lanterns").first()).toBeVisible();
  // Neither the deleted project nor its session, whose title also contains the word, may be left
  // from before the night.
  await expect(phone.getByText("kites")).toHaveCount(0);
  await row(phone, "Publish the lanterns").last().click();
  await answer(button(phone, "Approve"));
  // The approval given on the phone has to take the question from the computer as well.
  await expect(button(computer, "Approve")).toHaveCount(0, SLOW);
  await context.close();
});

test("what was changed on the computer shows once the phone is back in hand", async ({
  page: phone,
  service,
}) => {
  const mara = "usr_mara";
  const steer = phone.getByRole("radio", { name: /^Steer/ });
  const alerts = phone.getByRole("switch", { name: "Allow notifications" });
  await visit(phone, "/settings/general");
  // Until they are loaded, both show what holds for most users.
  await expect(steer).toBeEnabled();
  await expect(alerts).toBeEnabled();
  await expect(steer).not.toBeChecked();
  await expect(alerts).toBeChecked();
  await putAway(phone, true);
  // Both are set to the opposite of what the phone showed a moment ago, so a page that kept its
  // old values fails at both.
  service.configuration.of(mara).change({ default_message_delivery: "steer" });
  service.notifications.prefer(mara, { push_enabled: false });
  await putAway(phone, false);
  await expect(steer).toBeChecked();
  await expect(alerts).not.toBeChecked();

  await phone.goto("/settings/account");
  const name = phone.getByRole("textbox", { name: "Full name" });
  await expect(name).toHaveValue("Mara Lindqvist");
  await putAway(phone, true);
  service.accounts.rename(mara, "Mara Berg");
  await putAway(phone, false);
  await expect(name).toHaveValue("Mara Berg");
});

test("an edit that stalled while the phone slept discards nothing that was written since", async ({
  page: phone,
  service,
}) => {
  const session = service.sessions.get("usr_mara", "ses_tides");
  // Takes the log from its start and leaves out messages that a later one has replaced. It is a
  // function so that the state before and after the stall can be compared.
  const messages = () => session.log.after(0).filter(({ superseded_by_seq }) => !superseded_by_seq);
  await phone.clock.install();
  await visit(phone, "/chat/ses_tides");
  await phone.getByText("Set it. We have enough stories.").click();
  await button(phone, "Edit").click();
  await phone.getByRole("textbox").first().fill("Keep it.");
  // The edit is to be held on its way and then lose its connection, so the page gets no answer to
  // it.
  service.trouble.call({ operation: "session.EditMessage", hold: true, cut: true });
  await button(phone, "Send").first().click();
  // The snapshot below is taken only once the edit is held, and so shows the messages as they
  // stand without it.
  await expect.poll(() => service.trouble.holding).toBe(1);
  const before = messages();

  await phone.clock.fastForward("08:00:00");
  service.trouble.release();
  await expect(phone.getByText(/^No response in time/)).toBeVisible();
  // Unlike the jump above, this runs through the timers one after another. If the page repeated
  // the edit by itself within those thirty seconds, the comparison of the messages would show it.
  await phone.clock.runFor(30_000);
  // The new text stays in the field, so the user can decide whether to send it after all.
  await expect(phone.getByRole("textbox").first()).toHaveValue("Keep it.");
  expect(messages()).toEqual(before);
});
