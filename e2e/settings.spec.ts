import { jonas, mara } from "@local-service/accounts/people";
import type { Page } from "@playwright/test";
import { button, write } from "./controls";
import { expect, test } from "./journey";
import { openSettings, openSignIn } from "./signIn";
import { visit } from "./visit";

const alert = (page: Page) => page.getByRole("alert");

/** Confirms what the dialog asks. */
const confirm = (page: Page, name: string) =>
  page.getByRole("alertdialog").getByRole("button", { name }).click();

test("a new name is saved once it is sound, and stands in the menu too", async ({
  page,
  service,
}) => {
  await visit(page, "/");
  await openSettings(page);
  await button(page, "Your account").click();
  const name = page.getByRole("textbox", { name: "Full name" });
  await expect(button(page, "Save")).toBeDisabled();
  await name.fill("  ");
  await button(page, "Save").click();
  await expect(alert(page)).toHaveText("Name can’t be empty");

  service.trouble.call({ operation: "account.UpdateProfile", code: "CONFLICT" });
  await name.fill(" Mara Okafor ");
  await button(page, "Save").click();
  await expect(alert(page)).toHaveText("Couldn’t save. Try again.");
  await button(page, "Save").click();
  await expect(alert(page)).toHaveText("Profile saved");
  await expect(name).toHaveValue("Mara Okafor");
  await page.goBack();
  await button(page, "Close").click();
  await expect(button(page, "Mara Okafor · Settings")).toBeVisible();
});

test("the choice to steer reaches the running chat beneath, and leaves all other settings alone", async ({
  page,
  service,
}) => {
  const { instructions } = service.configuration.of(mara.user_id).record ?? {};
  expect(instructions).toBeTruthy();
  await visit(page, "/chat/ses_seeds");
  const goOn = service.agent.holdAfter("plan");
  await write(page, "A voucher counts twice at the checkout.");
  await expect(button(page, "Stop")).toBeVisible();

  await openSettings(page);
  await button(page, "General").click();
  await page.getByRole("radio", { name: "Steer" }).click();
  await expect
    .poll(() => service.configuration.of(mara.user_id).record)
    .toMatchObject({ default_message_delivery: "steer", instructions });
  await page.goBack();
  await button(page, "Close").click();
  // The menu, which lies between the settings and the chat.
  await expect(page.getByRole("heading", { name: "Settings" })).toHaveCount(0);
  await button(page, "Close").click();

  await write(page, "Look at the coupons first.", "Steer");
  await expect(page.getByText("Look at the coupons first.")).toBeVisible();
  await expect(button(page, "Queued message")).toHaveCount(0);
  goOn();
});

test("a setting that another device changed meanwhile is shown, not overwritten", async ({
  page,
  service,
}) => {
  await visit(page, "/settings/general");
  const steer = page.getByRole("radio", { name: "Steer" });
  const queue = page.getByRole("radio", { name: "Queue" });
  await steer.click();
  await expect(steer).toBeChecked();
  const own = service.configuration.of(mara.user_id);
  await expect.poll(() => own.record?.default_message_delivery).toBe("steer");
  // Until the reply has come the page takes no other choice, and nothing on it tells.
  await page.reload();
  await expect(steer).toBeChecked();

  own.changedElsewhere = { instructions: "Be quick" };
  await queue.click();
  await expect(alert(page)).toContainText("Settings changed elsewhere");
  await expect(steer).toBeChecked();
  await queue.click();
  await expect
    .poll(() => own.record)
    .toMatchObject({ default_message_delivery: "queue", instructions: "Be quick" });
});

test("a device that is disconnected is gone from the settings and from new sessions", async ({
  page,
}) => {
  await visit(page, "/");
  await openSettings(page);
  await page.getByRole("button", { name: "Mara’s desk" }).click();
  await button(page, "Disconnect device").click();
  await confirm(page, "Disconnect");
  await expect(alert(page)).toHaveText("Disconnected Mara’s desk");
  await expect(page.getByRole("button", { name: "Shed" })).toBeVisible();
  await expect(page.getByRole("button", { name: "Mara’s desk" })).toHaveCount(0);
  await button(page, "Close").click();
  await button(page, "New session").click();
  await button(page, "Cloud computer").click();
  await expect(page.getByRole("menuitem", { name: "Shed" })).toBeVisible();
  await expect(page.getByRole("menuitem", { name: "Mara’s desk" })).toHaveCount(0);
});

test("a deleted account can’t sign in again", async ({ page, service }) => {
  service.deletions.outcome = "failed";
  await visit(page, "/settings/account");
  await button(page, "Delete account").click();
  await confirm(page, "Delete");
  await expect(button(page, "Deleting account…")).toBeDisabled();
  await expect(alert(page)).toHaveText("Couldn’t delete. Try again.", { timeout: 15_000 });

  service.deletions.outcome = "succeeded";
  await button(page, "Delete account").click();
  await confirm(page, "Delete");
  const gateway = await openSignIn(page);
  await expect(gateway.getByText(jonas.display_name)).toBeVisible();
  await expect(gateway.getByText(mara.display_name)).toHaveCount(0);
});

test("who has nothing yet sees no plan and no devices, and can choose a delivery", async ({
  page,
  service,
}) => {
  await visit(page, "/settings", jonas.display_name);
  await expect(button(page, "Sign out")).toBeVisible();
  await expect(page.getByText("Language")).toBeVisible();
  await expect(page.getByText(/^(Plus|Devices|Cloud computer)$/)).toHaveCount(0);
  await button(page, "General").click();
  await expect(page.getByRole("radio", { name: "Queue" })).toBeChecked();
  await page.getByRole("radio", { name: "Steer" }).click();
  await expect
    .poll(() => service.configuration.of(jonas.user_id).record)
    .toMatchObject({ default_message_delivery: "steer", version: 1 });
});

test("with the service away each page says so and tries again, and the first one still has its use", async ({
  page,
  service,
}) => {
  const goAway = () => service.trouble.call({ operation: "*", status: 500, times: 200 });
  const retry = button(page, "Retry");
  await visit(page, "/settings");
  await expect(page.getByRole("button", { name: "Shed" })).toBeVisible();
  goAway();
  await page.getByRole("button", { name: "Shed" }).click();
  await expect(retry).toBeVisible({ timeout: 20_000 });
  service.trouble.clear();
  await retry.click();
  await expect(button(page, "Disconnect device")).toBeVisible();

  for (const [path, shown] of [
    ["/settings/account", "Full name"],
    ["/settings/general", "Interrupts the running task so the agent changes course right away."],
  ] as const) {
    goAway();
    await page.goto(path);
    await expect(retry).toBeVisible({ timeout: 20_000 });
    service.trouble.clear();
    await retry.click();
    await expect(page.getByText(shown)).toBeVisible();
  }

  // Its texts stand there before the setting has loaded.
  await expect(page.getByRole("radio", { name: "Steer" })).toBeEnabled();
  goAway();
  await page.getByRole("radio", { name: "Steer" }).click();
  await expect(alert(page)).toHaveText("Couldn’t save. Try again.", { timeout: 20_000 });
  await expect(page.getByRole("radio", { name: "Queue" })).toBeChecked();

  await page.goto("/settings");
  await page.getByRole("radio", { name: "Dark" }).click();
  await expect(page.getByRole("radio", { name: "Dark" })).toBeChecked();
  await button(page, "Sign out").click();
  await expect(page.getByRole("button", { name: "Continue with" })).toBeVisible();
});
