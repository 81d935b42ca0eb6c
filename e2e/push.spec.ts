import type { LocalService } from "@local-service/localService";
import type { Page } from "@playwright/test";
import { agentAtWorkEnded } from "./agentAtWork";
import { button, message, write } from "./controls";
import { expect, test } from "./journey";
import { putOff, stretch } from "./putOff";
import { openSettings, signIn } from "./signIn";
import { visit } from "./visit";

/** How long a banner shows. */
const BANNER_MS = 6000;
/** How long a pressed one waits for the service before its chat opens all the same. */
const ANSWER_MS = 1000;
/** How long one that has just come takes no press. */
const UNREAD_MS = 600;

test.beforeEach(async ({ context, service }) => {
  await agentAtWorkEnded(service);
  await context.addInitScript(allowNotifications);
  await putOff(context, BANNER_MS);
  await stretch(context, [UNREAD_MS], 0);
});

/** A browser without windows refuses them, whatever it is told. */
function allowNotifications() {
  Object.defineProperty(Notification, "permission", { value: "granted" });
}

const banner = (page: Page) => page.getByRole("alert");

/** The one device that is registered, with its badge and tray. */
function phoneOf({ pushes }: LocalService) {
  const [device] = pushes.devices;
  return device && pushes.phone(device.apns_token);
}

const unreadOf = ({ notifications }: LocalService) => notifications.unread("usr_mara").length;

/** Waits until the phone is registered and stands at the count of unread notices. */
const expectBadge = (service: LocalService) =>
  expect.poll(() => Number(phoneOf(service)?.badge) - unreadOf(service)).toBe(0);

/** Something happens that the user has to know of. */
const ask = (service: LocalService, id: string, name: string) =>
  service.notifications.raise("usr_mara", { kind: "question", ref: `session:${id}`, name });

test("an agent that waits reaches its user once: in the app by a banner, else from the phone’s tray", async ({
  page,
  context,
  service,
  served,
}) => {
  test.slow(true, "The app starts three times");
  await visit(page, "/chat/ses_tides");
  await expectBadge(service);
  const before = unreadOf(service);
  const goOn = service.agent.holdAfter("tool");
  await write(page, "Publish it");
  await page.goBack();
  await expect(page.getByText("Used today")).toBeVisible();
  goOn();
  await expect(banner(page)).toContainText("Why the tide clock is late");
  await expect(banner(page)).toHaveCount(1);
  await expect.poll(() => phoneOf(service)?.badge).toBe(before + 1);
  await banner(page).getByRole("button").first().click();
  await expect(button(page, "Approve")).toBeVisible();
  await expect(banner(page)).toHaveCount(0);
  await expect.poll(() => phoneOf(service)?.badge).toBe(before);

  await page.close();
  await expect.poll(() => phoneOf(service)?.isInFront).toBe(false);
  ask(service, "ses_seeds", "The seed library");
  const tray = await context.newPage();
  await tray.goto(`${served.door.url}/local/push`);
  await button(tray, /The seed library/).click();
  // The app starts first.
  await expect(tray.getByText("Are you still there?")).toBeVisible();
  await expect(tray).toHaveURL(`${served.url}/chat/ses_seeds`);
  await tray.goBack();
  await expect(tray.getByText("Used today")).toBeVisible();
  await tray.reload();
  await expect(tray.getByText("Used today")).toBeVisible();
  await expectBadge(service);
  await expect(tray).toHaveURL(`${served.url}/`);
});

test("an agent that asks beneath a sheet of its own chat is told of too, and a press leads back there", async ({
  page,
  service,
}) => {
  await visit(page, "/chat/ses_tides");
  await expectBadge(service);
  const goOn = service.agent.holdAfter("tool");
  await write(page, "Publish it");
  await button(page, "Permissions: Approve for me").click();
  await expect(page.getByRole("dialog")).toBeVisible();
  goOn();
  await expect(banner(page)).toContainText("Why the tide clock is late");
  await banner(page).getByRole("button").first().click();
  await expect(page.getByRole("dialog")).toHaveCount(0);
  await expect(button(page, "Approve")).toBeVisible();
  await page.goBack();
  await expect(page.getByText("Used today")).toBeVisible();
});

test("on a slow line a notification’s chat takes nobody’s words, and no place in which somebody writes", async ({
  page,
  context,
  service,
}) => {
  await putOff(context, ANSWER_MS);
  await visit(page, "/chat/ses_tides");
  await expectBadge(service);
  ask(service, "ses_seeds", "The seed library");
  const press = async () => {
    service.trouble.call({ operation: "session.GetSession", about: "ses_seeds", hold: true });
    await banner(page).getByRole("button").first().click();
    await expect.poll(() => service.trouble.holding).toBe(1);
    await message(page).focus();
  };
  await press();
  await page.keyboard.type("Wait for the ebb");
  service.trouble.release();
  await expect(banner(page)).toContainText("The seed library");
  await expect(message(page)).toHaveValue("Wait for the ebb");

  await press();
  service.trouble.release();
  await expect(page).toHaveURL(/ses_seeds$/);
  await page.keyboard.type("!");
  await expect(message(page)).toHaveValue("");
  await page.goBack();
  await page.getByText("Why the tide clock is late").first().click();
  await expect(message(page)).toHaveValue("Wait for the ebb");
});

test("what is switched off alerts nobody, and what leads nowhere says so", async ({
  page,
  context,
  service,
}) => {
  await putOff(context, ANSWER_MS);
  await visit(page, "/settings/general");
  await expectBadge(service);
  const attention = page.getByRole("switch", { name: "Needs your attention" });
  service.trouble.call({ operation: "notify.UpdateNotificationPreferences", status: 400 });
  await attention.click();
  await expect(banner(page)).toHaveText("Couldn’t save. Try again.");
  await expect(attention).toBeChecked();
  await attention.click();
  await expect
    .poll(() => service.notifications.preferences("usr_mara").needs_attention)
    .toBe(false);

  ask(service, "ses_seeds", "Not now");
  // By now the app has heard of it.
  await expectBadge(service);
  await expect(banner(page).filter({ hasText: "Not now" })).toHaveCount(0);
  service.notifications.raise("usr_mara", {
    kind: "session_failed",
    ref: "session:ses_gone",
    name: "An old task",
  });
  service.pushes.send("usr_mara", { title: { zh: "?", en: "?" }, wb: "unreadable" });
  const tells = banner(page).filter({ hasText: "An old task" });
  await tells.getByRole("button").first().click();
  await expect(banner(page)).toHaveText("This session was deleted");

  const listed = page.getByText("Not now").filter({ visible: true });
  phoneOf(service)?.press({ id: "odd", wb: "unreadable" });
  await expect(listed).toBeVisible();
  await page.goBack();
  await button(page, "View notifications").click();
  await expect(listed).toBeVisible();
  // What belongs to the settings opens among them.
  await button(page, /^Plus plan/)
    .first()
    .click();
  await expect(page).toHaveURL(/\/settings\/plus$/);
  await page.goBack();
  await expect(listed).toBeVisible();
});

test("who signs out takes the device and its badge along, and the next one starts anew", async ({
  page,
  service,
}) => {
  test.slow(true, "Two people sign in");
  await visit(page, "/");
  await expectBadge(service);
  const phone = phoneOf(service);
  expect(phone?.badge).toBeGreaterThan(0);
  await openSettings(page);
  await button(page, "Sign out").click();
  await expect.poll(() => service.pushes.devices).toEqual([]);
  await expect.poll(() => phone?.badge).toBe(0);

  await signIn(page, "Jonas Okafor");
  await expect
    .poll(() => service.pushes.devices.map(({ userId }) => userId))
    .toEqual(["usr_jonas"]);
  ask(service, "ses_seeds", "Hers");
  service.notifications.raise("usr_jonas", { kind: "question", name: "His" });
  await expect(banner(page)).toContainText("His");
  await expect.poll(() => phone?.badge).toBe(1);
});
