import type { LocalService } from "@local-service/localService";
import type { Page } from "@playwright/test";
import { atRest } from "./atRest";
import { answer, button, message, pressUntil, write } from "./controls";
import { expect, test } from "./journey";
import { visit } from "./visit";

const TIDES = "Why the tide clock is late";
const NEWSLETTER = "Publish the March newsletter";
/** The longest one. */
const SEEDS = "Put the seed library online";

/** The longer an outage, the longer the client waits before it tries again: up to half a minute. */
const AFTER_OUTAGE = { timeout: 40_000 };

/** Home lies beneath the list, and may name the session too. */
const choose = (page: Page, title: string) => page.getByText(title).last().click();

/** Opens a session of the list, as somebody does who wants to go on with it. */
async function openSession(page: Page, title: string) {
  await visit(page, "/sessions");
  await choose(page, title);
  await expect(page.getByRole("heading", { level: 1, name: title })).toBeVisible();
}

const listAtRest = (page: Page) => atRest(page, [60, 150]);

const stateOf = ({ sessions }: LocalService, id: string) => sessions.get("usr_mara", id).state;

test.describe("an agent that takes its time", () => {
  test.use({ pace: 0.12 });

  test("a whole turn, from the message to the answer, while somebody reads further up", async ({
    page,
    service,
  }) => {
    await openSession(page, SEEDS);
    let goOn = service.agent.holdAfter("plan");
    await write(page, "A voucher counts twice at the checkout.");
    await expect(page.getByText("A voucher counts twice at the checkout.")).toBeVisible();
    await expect(page.getByRole("main").getByText("Processing")).toBeVisible();
    await expect(page.getByText("Reproducing it")).toBeVisible();
    await expect(button(page, "Stop")).toBeVisible();
    goOn();
    await answer(button(page, "Approve"));
    await expect(page.getByRole("heading", { name: "Results" })).toBeInViewport();
    await expect(page.getByRole("link", { name: "release notes" })).toBeInViewport();
    await expect(button(page, "Stop")).toHaveCount(0);

    goOn = service.agent.holdAfter("tool");
    await write(page, "Fix the tests.");
    await expect(page.getByRole("main").getByText("Processing")).toBeVisible();
    await page.mouse.move(200, 400);
    await page.mouse.wheel(0, -1500);
    await listAtRest(page);
    const read = await page.evaluateHandle(() => document.elementFromPoint(60, 450));
    const topOfRead = async () => (await read.asElement()?.boundingBox())?.y ?? Number.NaN;
    const top = await topOfRead();
    await message(page).fill("And then,\nif there is time,\nwrite a letter.");
    await listAtRest(page);
    expect(Math.abs((await topOfRead()) - top)).toBeLessThan(2);
    await message(page).clear();
    goOn();
    await expect.poll(() => stateOf(service, "ses_seeds")).toBe("idle");
    await expect(button(page, "Stop")).toHaveCount(0);
    expect(Math.abs((await topOfRead()) - top)).toBeLessThan(2);

    // A browser lays out no covered page, so nothing holds the text there.
    await button(page, SEEDS).click();
    await page.getByRole("menuitem", { name: "Usage" }).click();
    await expect(page.getByText("All 24 tests pass.")).toBeHidden();
    const text = "It is online.\n\n".repeat(9);
    const session = service.sessions.get("usr_mara", "ses_seeds");
    service.sessions.append(session, "message", { role: "assistant", text });
    await expect(page.getByText("It is online.").first()).toBeAttached();
    await page.goBack();
    await listAtRest(page);
    expect(Math.abs((await topOfRead()) - top)).toBeLessThan(2);
    await page.mouse.move(200, 400);
    await page.mouse.wheel(0, 5000);
    await expect(page.getByText("It is online.").last()).toBeInViewport();
  });

  test("messages to a working agent wait, go in at once, come back; and it can be stopped", async ({
    page,
    service,
  }) => {
    await openSession(page, TIDES);
    await write(page, "Look at the checkout.");
    const queued = button(page, "Queued message");
    const act = async (action: string) => {
      await queued.first().click();
      // The menu before it may still be on its way out.
      await page.getByRole("menuitem", { name: action }).click();
    };
    await write(page, "Write a letter.", "Queue");
    await expect(queued).toHaveCount(1);
    await act("Edit");
    await expect(message(page)).toHaveValue("Write a letter.");
    await expect(queued).toHaveCount(0);
    await write(page, "Write a poem.", "Queue");
    await write(page, "Publish it.", "Queue");
    await expect(queued).toHaveCount(2);
    await act("Send now");
    await expect(page.getByText("Sent into the running task")).toBeVisible();
    await expect(queued).toHaveCount(1);
    await act("Remove");
    await expect(queued).toHaveCount(0);
    await pressUntil(button(page, "Stop"), page.getByText("Stopped · changes kept"));
    await expect(button(page, "Send")).toBeVisible();
    expect(stateOf(service, "ses_tides")).toBe("idle");
  });

  test("an edit of the message at work opens at its end, stays in sight, and leaves what waits to its turn", async ({
    page,
    service,
  }) => {
    await openSession(page, TIDES);
    await write(page, `Publish it.${"\nNow.".repeat(30)}`);
    await write(page, "Write a letter.", "Queue");
    await expect(page.getByText("Needs your OK").first()).toBeVisible();
    await page.getByRole("button", { name: "Publish it." }).click();
    await button(page, "Edit").click();
    const box = page.getByRole("textbox", { name: "Edit message" });
    const below = () => box.evaluate((at) => at.scrollHeight - at.clientHeight - at.scrollTop);
    await expect.poll(below).toBeLessThan(1);
    await box.fill("Fix the tests.");
    // The keyboard takes its place, and the agent has another question.
    await page.setViewportSize({ width: 412, height: 420 });
    const approval = { approval_id: "a2", kind: "permission", detail: "date +%A" };
    service.sessions.append(service.sessions.get("usr_mara", "ses_tides"), "approval", approval);
    await expect(page.getByText("date +%A")).toBeAttached();
    await listAtRest(page);
    await expect(box).toBeInViewport();
    await button(page, "Stop & send").click();
    await expect(page.getByText("Dear neighbours")).toBeVisible();
    await expect(page.getByText("Fix the tests.")).toHaveCount(1);
    await expect(page.getByText("Publish it.")).toHaveCount(0);
  });

  test("a connection that breaks in the middle of a turn loses nothing, sent or received", async ({
    page,
    service,
    outage,
  }) => {
    test.slow();
    await openSession(page, TIDES);
    await write(page, "Look at the checkout.");
    await write(page, "Then write a letter.", "Queue");
    await expect(button(page, "Approve")).toBeVisible();
    const goOn = service.agent.holdAfter("tool");
    await answer(button(page, "Approve"));
    await expect(page.getByText("Allowed once")).toBeVisible();
    outage.begin();
    await write(page, "Thanks, that was all.", "Queue");
    await expect(page.getByRole("main").getByText("Can’t reach the server")).toBeVisible();
    // A small phone with its keyboard: a long draft leaves the button below it in sight.
    await page.setViewportSize({ width: 360, height: 360 });
    await message(page).fill("And\nthen\none\nmore\nthing:\nthanks!");
    await expect(button(page, "Queue")).toBeInViewport({ ratio: 1 });
    await message(page).clear();
    await page.setViewportSize({ width: 412, height: 915 });
    // Meanwhile the agent finishes, and takes the message that waited.
    goOn();
    const { log } = service.sessions.get("usr_mara", "ses_tides");
    const told = (text: string) =>
      log.after(0).some((event) => String(event.payload.text).includes(text));
    await expect.poll(() => told("Dear neighbours")).toBe(true);
    await expect(page.getByText("Thanks, that was all.")).toHaveCount(1);
    // The outage outlasts the outbox's own second try.
    await expect(button(page, "Delete")).toBeVisible();
    outage.end();

    await expect(page.getByText("Dear neighbours")).toHaveCount(1, AFTER_OUTAGE);
    await expect(page.getByRole("main").getByText("Can’t reach the server")).toHaveCount(
      0,
      AFTER_OUTAGE,
    );
    await expect(page.getByText("Then write a letter.")).toHaveCount(1);
    await expect(button(page, "Queued message")).toHaveCount(0);
    await button(page, "Retry").click();
    await expect.poll(() => told("Thanks, that was all.")).toBe(true);
    await expect(page.getByText("Thanks, that was all.")).toHaveCount(1);
    await expect(button(page, "Retry")).toHaveCount(0);
  });
});

test("who reads further up stays there when the connection brings many turns at once", async ({
  page,
  service,
  outage,
}) => {
  await openSession(page, SEEDS);
  await expect(button(page, "Fork from here").first()).toBeInViewport();
  await page.mouse.move(200, 400);
  await page.mouse.wheel(0, -2500);
  await listAtRest(page);
  const read = await page.evaluate(() => {
    const row = document.elementFromPoint(60, 300)?.closest("[id*=':']");
    return row?.id;
  });
  const topOfRead = async () => (await page.locator(`[id="${read}"]`).boundingBox())?.y;
  const top = await topOfRead();
  expect(top).toBeDefined();
  const turns = Number(await button(page, "Conversation map").textContent());

  outage.begin();
  await expect(page.getByRole("main").getByText("Can’t reach the server")).toBeVisible();
  const session = service.sessions.get("usr_mara", "ses_seeds");
  for (let turn = 0; turn < 20; turn++) {
    const text = "It is online.\n\n".repeat(9);
    service.sessions.append(session, "message", { role: "user", text: `Once more, ${turn}` });
    service.sessions.append(session, "status", { status: "turn_started" });
    service.sessions.append(session, "message", {
      role: "assistant",
      message_id: `m${turn}`,
      text,
    });
    service.sessions.append(session, "status", { status: "turn_completed" });
  }
  outage.end();
  await expect(button(page, "Conversation map")).toHaveText(String(turns + 20), AFTER_OUTAGE);
  await expect(page.getByRole("main").getByText("Can’t reach the server")).toHaveCount(0);
  await listAtRest(page);
  expect(Math.abs(((await topOfRead()) ?? Number.NaN) - (top ?? 0))).toBeLessThan(2);
});

test("what a press opens stays under the finger", async ({ page }) => {
  await page.setViewportSize({ width: 412, height: 560 });
  await openSession(page, TIDES);
  await expect(page.getByText("Done. The next high water")).toBeInViewport();
  await page.mouse.move(200, 250);
  await page.mouse.wheel(0, -350);
  for (const name of ["Worked for 21s", "Read station.json"]) {
    const row = page.getByRole("button", { name });
    await row.scrollIntoViewIfNeeded();
    await listAtRest(page);
    const before = await row.boundingBox();
    await row.click();
    await expect(row).toHaveAttribute("aria-expanded", "true");
    await listAtRest(page);
    expect(await row.boundingBox()).toEqual(before);
  }
});

test("a run of hundreds of steps is unfolded from its beginning", async ({ page, service }) => {
  const { sessions } = service;
  const session = sessions.get("usr_mara", "ses_tides");
  sessions.append(session, "message", { role: "user", text: "Build everything" });
  sessions.append(session, "status", { status: "turn_started" });
  for (let part = 0; part < 300; part++) {
    const step = { tool_call_id: `p${part}`, tool: "Bash", phase: "finished" };
    sessions.append(session, "tool", { ...step, input: { command: `make part${part}` } });
    const text = `Part ${part} is built.`;
    sessions.append(session, "message", { role: "assistant", message_id: `m${part}`, text });
  }
  sessions.append(session, "status", { status: "turn_completed" });
  await openSession(page, TIDES);
  await page.getByRole("button", { name: "Worked" }).first().click();
  await expect(page.getByText("Ran make part0", { exact: true })).toBeInViewport();
  await listAtRest(page);
  await expect(page.getByText("Build everything")).toBeInViewport();
});

test("an edited message takes the place of the old one and of all that followed", async ({
  page,
}) => {
  await openSession(page, TIDES);
  await page.getByText("Set it. We have enough stories.").click();
  await button(page, "Edit").click();
  const box = page.getByRole("textbox").first();
  await expect(box).toHaveValue("Set it. We have enough stories.");
  await box.fill("Keep it, and write a letter about it.");
  await button(page, "Send").first().click();
  await expect(page.getByText("Dear neighbours")).toBeVisible();
  await expect(page.getByText("Set it. We have enough stories.")).toHaveCount(0);
});

test("a message that is left open for editing takes nobody back who writes another", async ({
  page,
}) => {
  await openSession(page, SEEDS);
  await page.mouse.move(200, 400);
  const older = page.getByRole("button", { name: "Translate the catalogue" });
  await expect(async () => {
    await page.mouse.wheel(0, -300);
    await expect(older).toBeInViewport({ timeout: 100 });
  }).toPass();
  await older.click();
  await button(page, "Edit").click();
  const box = page.getByRole("textbox", { name: "Edit message" });
  await expect(box).toBeFocused();
  await page.mouse.wheel(0, 20_000);
  await message(page).fill("Write a letter.\nA short one.");
  await listAtRest(page);
  await expect(box).not.toBeInViewport();
  await button(page, "Send").last().click();
  await expect(page.getByText("Shall I make it shorter")).toBeInViewport();
});

test("the line that names where a session came from stays one line", async ({ page }) => {
  await openSession(page, TIDES);
  await page.goto("/chat/ses_colours");
  const words = await page.getByText("Started from 「Open the reading room").boundingBox();
  const bracket = await page.getByText("」", { exact: true }).boundingBox();
  expect(words?.height).toBeCloseTo(bracket?.height ?? 0, -1);
});

test("what is written to one session stays there, and a fork begins with its conversation", async ({
  page,
}) => {
  await openSession(page, TIDES);
  await message(page).fill("Not finished");
  await page.goBack();
  await choose(page, SEEDS);
  await expect(message(page)).toHaveValue("");
  await page.goBack();
  await choose(page, TIDES);
  await expect(message(page)).toHaveValue("Not finished");

  // The list is upside down: its last one is the oldest.
  await button(page, "Fork from here").last().click();
  await page.getByRole("alertdialog").getByRole("button", { name: "Fork", exact: true }).click();
  await expect(page.getByText("Branched from 「Why the tide clock is late」")).toBeVisible();
  // The session that it came from still lies beneath.
  await expect(page.getByText("Nothing is broken.")).toHaveCount(2);
  await expect(page.getByText("Set it. We have enough stories.")).toHaveCount(1);
});

test.describe("a session of many pages", () => {
  test.use({ scenario: "long" });

  test("shows its past as a whole, and that it is on its way", async ({ page, service }) => {
    await visit(page, "/");
    await expect(button(page, "Menu")).toBeVisible();
    const operation = "messaging.FetchMessages";
    service.trouble.call({ operation, skip: 1, hold: true });
    await page.goto("/chat/ses_long");
    await expect(page.getByRole("progressbar")).toBeVisible();
    await expect(button(page, "Fork from here")).toHaveCount(0);
    service.trouble.clear();
    await expect(button(page, "Fork from here").first()).toBeInViewport();
    await expect(page.getByRole("progressbar")).toHaveCount(0);
  });
});

test("a session that was deleted elsewhere takes no message, says so, and leaves the draft where it is", async ({
  page,
  service,
}) => {
  await openSession(page, NEWSLETTER);
  await message(page).fill("Half a thought");
  const session = service.sessions.get("usr_mara", "ses_newsletter");
  service.sessions.change(session, { state: "deleted" });
  // By then the app has heard of it.
  await expect(page.getByText("the request is no longer active")).toBeVisible();
  await button(page, "Send").click();
  await expect(page.getByText("This session was deleted")).toBeVisible();
  await expect(message(page)).toHaveValue("Half a thought");
  await expect(message(page)).toBeEditable();
});

test("a session that the service doesn’t know has nowhere to write", async ({ page }) => {
  await visit(page, "/chat/ses_nowhere");
  await expect(page.getByText("This item doesn’t exist or was deleted")).toBeVisible();
  await expect(message(page)).toHaveCount(0);
});

test("what was written before the service refuses a session stays there until its writer deletes it", async ({
  page,
  service,
}) => {
  service.trouble.call({ operation: "session.GetSession", times: 9, hold: true });
  await visit(page, "/chat/ses_nowhere");
  await message(page).fill("Half a thought");
  const refusal = page.waitForResponse(/\/sessions\/ses_nowhere$/);
  service.trouble.clear();
  await refusal;
  await atRest(page, [206, 800]);
  await button(page, "Send").click();
  await expect(page.getByText("This item doesn’t exist or was deleted")).toBeVisible();
  await expect(message(page)).toHaveValue("Half a thought");
  await message(page).fill("");
  await expect(message(page)).toHaveCount(0);
});

test("a double press on the send button doesn’t stop the turn", async ({ page, service }) => {
  await openSession(page, TIDES);
  await write(page, "Publish it.");
  await expect(button(page, "Approve")).toBeVisible();
  await message(page).fill("Then write a letter.");
  await button(page, "Queue").dblclick();
  await expect(button(page, "Queued message")).toBeVisible();
  // A stopped turn would have voided the request.
  await answer(button(page, "Approve"));
  await expect(page.getByText("Allowed once")).toBeVisible();
  await expect.poll(() => stateOf(service, "ses_tides")).toBe("idle");
});
