import type { Page } from "@playwright/test";
import { acceptRisks, button, message } from "./controls";
import { expect, test } from "./journey";
import { openSettings, signIn } from "./signIn";
import { visit } from "./visit";

const LEILA = "Leila Haddad";

const text = (page: Page, words: string | RegExp) =>
  page.getByText(words).filter({ visible: true }).last();

/** Presses a button of a dialog or sheet, which ignores presses for a moment, until that has closed. */
async function pressAway(page: Page, name: string): Promise<void> {
  await expect(button(page, name)).toBeVisible();
  await expect(async () => {
    if (await button(page, name).isVisible()) await button(page, name).click({ timeout: 500 });
    await expect(button(page, name)).toHaveCount(0, { timeout: 500 });
  }).toPass();
}

/** The setup page's steps that are done. */
const done = (page: Page) => page.getByRole("img", { name: "Done" });

test("the settings follow a setup until the cloud computer is there", async ({ page, service }) => {
  const plan = service.plan.of("usr_mara");
  plan.setUp({ until: "reserving" });
  await visit(page, "/settings");
  await expect(page.getByText("Setting up your cloud computer…")).toBeVisible();
  await expect(page.getByText("Setting up", { exact: true })).toBeVisible();
  await button(page, "Plus").click();
  await expect(text(page, "Plenty left")).toBeVisible();
  await page.goBack();

  await button(page, /^Cloud computer/).click();
  await expect(text(page, "Setting up")).toBeVisible();
  plan.activate();
  await expect(text(page, /^Online/)).toBeVisible();
  await expect(text(page, /^In effect/)).toBeVisible();
  await page.goBack();
  await expect(page.getByText("Cloud computer online · Frankfurt")).toBeVisible();
  await expect(page.getByText(/Setting up|Not set up/)).toHaveCount(0);
});

test("wherever the settings tell of a setup that failed, the reason is one press away", async ({
  page,
  service,
}) => {
  const plan = service.plan.of("usr_mara");
  const failed = "Couldn’t set up your cloud computer";
  plan.setUp({ until: "installing" });
  plan.failSetup("No room in Frankfurt");
  await visit(page, "/computer");
  await expect(text(page, "No cloud computer yet")).toBeVisible();
  const ways = [
    ["/settings", button(page, "Plus")],
    ["/settings", button(page, /^Cloud computer/)],
    ["/settings/account", button(page, /^Plus/)],
    ["/settings/plus", button(page, failed)],
  ] as const;
  for (const [path, way] of ways) {
    await page.goto(path);
    await expect(text(page, failed)).toBeVisible();
    await expect(page.getByText(/^Setting up/)).toHaveCount(0);
    await way.click();
    await expect(text(page, "No room in Frankfurt")).toBeVisible();
  }
  plan.continueSetup();
  await button(page, "Retry").click();
  await button(page, "Start using Plus").click();
  await expect(button(page, "Manage cloud computer")).toBeVisible();
  await expect(button(page, failed)).toHaveCount(0);
  await button(page, "Back").click();
  await expect(text(page, "Cloud computer online · Frankfurt")).toBeVisible();
  await expect(page.getByText(failed)).toHaveCount(0);
});

test("a task that is written during the setup waits for the computer, and starts by itself", async ({
  page,
  service,
}) => {
  const plan = service.plan.of("usr_leila");
  plan.setUp({ until: "reserving" });
  await visit(page, "/plus", LEILA);
  await expect(text(page, "Reserving your computer")).toBeVisible();
  await expect(button(page, "Getting ready…")).toBeDisabled();
  await expect(done(page)).toHaveCount(0);
  plan.continueSetup("without_address");
  await expect(done(page)).toHaveCount(2);

  await button(page, "Write a task meanwhile").click();
  await page.getByRole("textbox", { name: "What should we work on?" }).fill("Sort the photos");
  await button(page, "Start").click();
  await acceptRisks(page);
  await expect(text(page, "the task starts when it’s ready")).toBeVisible();
  await expect(button(page, "Stop")).toHaveCount(0);
  plan.continueSetup();
  await expect(text(page, "Upgraded to Plus · starting")).toBeVisible();
  const [session] = service.sessions.ownedBy("usr_leila");
  await expect.poll(() => session?.record.last_turn_outcome).toBe("completed");
});

test("whoever stays reads what they got, and comes back to the chat that waited", async ({
  page,
  service,
  outage,
}) => {
  const plan = service.plan.of("usr_leila");
  plan.setUp({ until: "installing" });
  await visit(page, "/new", LEILA);
  await page.getByRole("textbox", { name: "What should we work on?" }).fill("Sort the photos");
  await button(page, "Start").click();
  await acceptRisks(page);
  await expect(message(page)).toBeVisible();
  const [session] = service.sessions.ownedBy("usr_leila");
  await page.goto(`/plus?sessionId=${session?.id}`);
  await expect(button(page, "Back to your task")).toBeVisible();
  await expect(done(page)).toHaveCount(1);

  outage.begin();
  plan.continueSetup();
  await expect.poll(() => plan.state).toBe("active");
  await expect(text(page, "Installing harnesses")).toBeVisible();
  outage.end();
  await expect(text(page, "Plus is on")).toBeVisible();
  await expect(text(page, /ready\s·\s+Frankfurt\s·\s203\.0\.113\.24$/)).toBeVisible();
  await expect(text(page, "4 vCPU · 8 GB · 80 GB · Ubuntu 26.04")).toBeVisible();
  await page.keyboard.press("Escape");
  await expect(message(page)).toBeVisible();
  await expect(page).toHaveURL(new RegExp(`/chat/${session?.id}`));
});

test("a setup that failed says why, and goes on once it can", async ({ page, service }) => {
  const plan = service.plan.of("usr_leila");
  plan.setUp({ until: "installing" });
  await visit(page, "/plus", LEILA);
  await expect(text(page, "Reserving your computer")).toBeVisible();
  plan.failSetup("No room in Frankfurt");
  await expect(text(page, "No room in Frankfurt")).toBeVisible();
  plan.continueSetup();
  await button(page, "Retry").click();
  await expect(text(page, "Plus is on")).toBeVisible();
  await button(page, "Start using Plus").click();
  await expect(button(page, "Menu")).toBeVisible();
});

test("the plan's link leads to its page, and nowhere without a plan", async ({ page, browser }) => {
  await visit(page, "/plus");
  await expect(text(page, "Manage subscription")).toBeVisible();
  const other = await browser.newContext();
  const jonas = await other.newPage();
  await jonas.goto(new URL("/", page.url()).href);
  await signIn(jonas, "Jonas Okafor");
  await expect(button(jonas, "Menu")).toBeVisible();
  await jonas.goto(new URL("/plus", page.url()).href);
  await expect(button(jonas, "Menu")).toBeVisible();
  await other.close();
});

test("banner, plan, computer and tiers tell the same", async ({ page }) => {
  await visit(page, "/");
  await openSettings(page);
  await button(page, "Plus").click();
  const renewal = await text(page, /^Renews .*\d$/).innerText();
  const date = renewal.replace("Renews ", "");
  await expect(text(page, "Frankfurt")).toBeVisible();
  await expect(text(page, "4 vCPU · 8 GB · 80 GB")).toBeVisible();
  await button(page, "Manage subscription").click();
  await expect(text(page, "Manage this subscription on your computer")).toBeVisible();
  await pressAway(page, "OK");

  await button(page, "Manage cloud computer").click();
  await expect(text(page, "Online · Linux · Standard")).toBeVisible();
  await expect(text(page, "31.4 / 80 GB")).toBeVisible();
  await expect(text(page, "Frankfurt")).toBeVisible();
  await expect(text(page, date)).toBeVisible();

  await page.getByRole("button", { name: "Plan tier" }).click();
  await expect(text(page, "1 TB out / month")).toBeVisible();
  await expect(text(page, "Frankfurt")).toBeVisible();
  await expect(text(page, date)).toBeVisible();
  await expect(text(page, "4 vCPU · 8 GB · 80 GB")).toBeVisible();
});

test("a computer that fails while its plan runs is offline", async ({ page, service }) => {
  const plan = service.plan.of("usr_mara");
  plan.computer = { ...plan.computer, state: "failed" };
  await visit(page, "/settings/computer");
  await expect(text(page, "Offline · Linux · Standard")).toBeVisible();
});

test("admin access goes off, fails once, and comes back on through its sheet", async ({
  page,
  service,
}) => {
  const plan = service.plan.of("usr_mara");
  const access = page.getByRole("switch", { name: "Admin access" });
  await visit(page, "/settings/computer");
  await expect(access).toBeChecked();
  plan.nextApplyFails = true;
  service.trouble.call({ operation: "lifecycle.GetEnvironment", hold: true });
  await access.click();
  await expect(text(page, "Applying · usually within a minute")).toBeVisible();
  await expect(access).toBeDisabled();
  service.trouble.clear();
  await expect(text(page, "couldn’t apply the admin access setting")).toBeVisible();
  await expect(text(page, "Couldn’t apply")).toBeVisible();

  await button(page, "Retry").click();
  await expect(text(page, "Admin access is off")).toBeVisible();
  await expect(access).not.toBeChecked();

  await access.click();
  await pressAway(page, "Cancel");
  await expect(access).not.toBeChecked();
  await access.click();
  await pressAway(page, "Turn on");
  await expect(text(page, "In effect")).toBeVisible();
  await expect(access).toBeChecked();
});
