import type { LocalService } from "@local-service/localService";
import type { Page } from "@playwright/test";
import { attach, filesOf, photo, table, tiles } from "./attach";
import { acceptRisks, button, message, pressUntil } from "./controls";
import { expect, test } from "./journey";
import { watchMicrophone } from "./microphone";
import { putAway } from "./putAway";
import { stretch } from "./putOff";
import { visit } from "./visit";

const TIDES = "Why the tide clock is late";
const SENTENCE = "Run the tests again and tell me which ones fail.";

const firstMessage = (page: Page) => page.getByRole("textbox", { name: "What should we work on?" });
const memoChip = (page: Page) => page.getByRole("button", { name: /^Remove Voice_/ });
const waveform = (page: Page) => page.getByRole("img", { name: "Recording waveform" });

async function openChat(page: Page) {
  await visit(page, "/sessions");
  await page.getByText(TIDES).last().click();
  await expect(message(page)).toBeVisible();
}

async function openSheet(page: Page) {
  await visit(page, "/sessions");
  await button(page, "New session").last().click();
  await expect(firstMessage(page)).toBeFocused();
}

async function startSession(page: Page) {
  await button(page, "Start").click();
  await acceptRisks(page);
  await expect(page).toHaveURL(/\/chat\//);
}

/** Records until a memo is long enough to be kept, which the page's own clock tells. */
async function recordMemo(page: Page) {
  await button(page, "Start recording").click();
  await expect.poll(() => loudBars(page)).toBeGreaterThan(0);
  const began = await page.evaluate(() => performance.now());
  await page.waitForFunction((began) => performance.now() - began > 600, began);
}

/** How many bars stand clearly higher than those of silence. */
const loudBars = (page: Page) =>
  waveform(page).evaluate(
    (wave) => [...wave.children].filter((bar) => bar.getBoundingClientRect().height > 12).length,
  );

test("a message is dictated, corrected by hand and sent with a photo and a file that fails at first", async ({
  page,
  service,
}) => {
  await openChat(page);
  await button(page, "Voice input").click();
  await expect(message(page)).toHaveValue(SENTENCE);
  // The hand is quicker than the recogniser's last word, which must not undo the correction.
  const corrected = SENTENCE.replace("tests", "checks");
  await message(page).fill(corrected);
  await expect(waveform(page)).toHaveCount(0);
  await expect(message(page)).toHaveValue(corrected);

  await attach(page, "Photo Library", photo);
  await expect(tiles(page)).toHaveText([/Ready/]);
  service.trouble.call({ operation: "storage.Put", status: 500 });
  await attach(page, "Choose File", table);
  await button(page, "Retry tides.csv").click();
  await expect(tiles(page)).toHaveText([/Ready/, /Ready/]);
  await button(page, "Send").click();
  await expect
    .poll(() => filesOf(service, "ses_tides", corrected).map(([name]) => name))
    .toEqual(["dial.png", "tides.csv"]);
});

test("a session starts with the last words of a dictation", async ({ page }) => {
  await openSheet(page);
  await firstMessage(page).fill("Hello.");
  await button(page, "Voice input").click();
  await expect(firstMessage(page)).toHaveValue(`Hello. ${SENTENCE}`);
  await startSession(page);
  await expect(page.getByText(`Hello. ${SENTENCE}`).last()).toBeVisible();
});

test("Start before a word was heard takes nothing: what is written next is kept", async ({
  page,
}) => {
  await page.clock.install();
  await openSheet(page);
  // However slow the machine is, nothing is heard between the two presses.
  await page.clock.pauseAt(Date.now() + 60_000);
  await button(page, "Voice input").click();
  await button(page, "Start").click();
  await page.clock.resume();
  await expect(waveform(page)).toHaveCount(0);
  await firstMessage(page).fill("By hand, then");
  await page.goBack();
  await button(page, "New session").last().click();
  await expect(firstMessage(page)).toHaveValue("By hand, then");
});

test("a dictation can be taken back, or sent while it still runs", async ({ page }) => {
  await openChat(page);
  await message(page).fill("Thanks.");
  await button(page, "Voice input").click();
  await expect(message(page)).toHaveValue(/^Thanks\. Run the/);
  await page.keyboard.press("Escape");
  await expect(message(page)).toHaveValue("Thanks.");

  await button(page, "Voice input").click();
  await expect.poll(() => loudBars(page)).toBeGreaterThan(0);
  await expect(message(page)).toHaveValue(`Thanks. ${SENTENCE}`);
  await button(page, "Send").click();
  await expect(message(page)).toHaveValue("");
  await expect(page.getByText(`Thanks. ${SENTENCE}`)).toBeVisible();
});

test("a dictation that is sent on the way out takes its files along", async ({ page, service }) => {
  await openChat(page);
  await attach(page, "Choose File", table);
  await expect(tiles(page)).toHaveText([/Ready/]);
  await button(page, "Voice input").click();
  await expect(message(page)).toHaveValue(SENTENCE);
  // In one go, so that the chat is left before the recogniser has ended.
  await button(page, "Send").evaluate((send: HTMLElement) => {
    send.click();
    history.back();
  });
  await expect
    .poll(() => filesOf(service, "ses_tides", SENTENCE).map(([name]) => name))
    .toEqual(["tides.csv"]);
});

test("each chat gets what was said in it, also if the next dictation begins before the last has ended", async ({
  page,
  context,
}) => {
  // The recogniser takes its time for the last word.
  await stretch(context, [300], 2500);
  await openChat(page);
  await button(page, "Voice input").click();
  await expect(message(page)).toHaveValue(SENTENCE);
  const goTo = async (title: string) => {
    await button(page, "Menu").last().click();
    await page.getByRole("button", { name: title }).last().click();
  };
  await goTo("Map of benches with shade at noon");
  await expect(message(page)).toHaveValue("");
  expect(await waveform(page).count()).toBe(0);
  await button(page, "Voice input").click();
  // Whoever doesn't wait for that one to begin goes on to another chat.
  await goTo("Publish the March newsletter");
  await pressUntil(button(page, "Voice input"), waveform(page));
  await expect(message(page)).toHaveValue(/^Run the/);
  await goTo(TIDES);
  await expect(message(page)).toHaveValue(SENTENCE);
});

for (const [key, text] of [
  ["Home", /^ Please: Run the tests/],
  ["End", /^Run the tests.* Please: $/],
] as const) {
  test(`whoever goes into a dictated text types where they are, also after its last words: ${key}`, async ({
    page,
  }) => {
    await openChat(page);
    await button(page, "Voice input").click();
    await expect(message(page)).toHaveValue(/^Run the tests/);
    await message(page).click();
    await page.keyboard.press(key);
    await expect(waveform(page)).toHaveCount(0);
    await page.keyboard.type(" Please: ");
    await expect(message(page)).toHaveValue(text);
  });
}

test("the last words of a long dictation stay in sight", async ({ page }) => {
  await openChat(page);
  await message(page).fill("One more line.\n".repeat(20));
  await message(page).evaluate((field) => field.scrollTo(0, 0));
  await button(page, "Voice input").click();
  await expect(message(page)).toHaveValue(/\nRun the/);
  const below = () =>
    message(page).evaluate((field) => field.scrollHeight - field.scrollTop - field.clientHeight);
  await expect.poll(below).toBeLessThan(2);
});

test.describe("without speech recognition", () => {
  test.use({ recogniser: "none" });

  test("the chat shows the voice’s levels, and says that it keeps nothing", async ({ page }) => {
    const held = await watchMicrophone(page);
    await openChat(page);
    await button(page, "Start recording").click();
    await expect.poll(() => loudBars(page)).toBeGreaterThan(0);
    await button(page, "Stop recording").click();
    await expect(page.getByText("Your recording wasn’t saved.")).toBeVisible();
    await expect(message(page)).toHaveValue("");
    await expect.poll(held).toBe(0);
  });

  test("a session starts with a voice memo, named and typed as it was written", async ({
    page,
    service,
  }) => {
    const held = await watchMicrophone(page);
    await openSheet(page);
    await recordMemo(page);
    await page.keyboard.press("Escape");
    await expect(button(page, "Start")).toBeDisabled();
    await expect.poll(held).toBe(0);

    await firstMessage(page).fill("Listen.");
    await recordMemo(page);
    const put = page.waitForRequest((request) => request.method() === "PUT");
    await startSession(page);
    expect((await put).headers()["content-type"]).toBe("audio/webm");
    await expect.poll(held).toBe(0);
    const [memo, ...others] = filesOf(service, page.url().replace(/.*\/|\?.*/g, ""), "Listen.");
    const [name, , bytes] = memo ?? [];
    expect([name, others]).toEqual([expect.stringMatching(/^Voice_\d{8}_\d{6}\.webm$/), []]);
    // Every file of that format begins so.
    expect((bytes as Buffer).toString("hex", 0, 4)).toBe("1a45dfa3");
  });

  test("a memo that the background interrupts is kept; one whose sheet is closed is not", async ({
    page,
  }) => {
    const held = await watchMicrophone(page);
    await openSheet(page);
    await recordMemo(page);
    await putAway(page, true);
    await expect.poll(held).toBe(0);
    await putAway(page, false);
    await expect(memoChip(page)).toHaveCount(1);
    const told = page.getByText("The recording was attached.");
    await expect(told).toHaveCount(0);

    await recordMemo(page);
    await button(page, "Close").last().click();
    await expect(firstMessage(page)).toHaveCount(0);
    expect([await held(), await told.count()]).toEqual([0, 0]);
  });
});

const WAYS_OUT: Record<string, (page: Page, service: LocalService) => Promise<unknown>> = {
  "another screen": (page) => button(page, "Menu").last().click(),
  "going back": (page) => page.goBack(),
  "the background": (page) => putAway(page, true),
  "a sign-out": async (page, service) => {
    service.gateway.rejectAll();
    service.tokens.rejectAll();
    service.hub.closeAll(4401, "");
    await expect(button(page, "Continue with Corvane")).toBeVisible();
  },
};

const SPEAKERS = [
  { what: "a dictation", recogniser: "browser", open: openChat, start: "Voice input" },
  { what: "the level meter", recogniser: "none", open: openChat, start: "Start recording" },
  { what: "a memo", recogniser: "none", open: openSheet, start: "Start recording" },
] as const;

for (const { what, recogniser, open, start } of SPEAKERS) {
  test.describe(`${what} releases the microphone for`, () => {
    test.use({ recogniser });

    for (const [way, leave] of Object.entries(WAYS_OUT)) {
      // Nothing on the sheet opens another screen while it records.
      if (open === openSheet && way === "another screen") continue;
      test(way, async ({ page, service }) => {
        const held = await watchMicrophone(page);
        await open(page);
        await button(page, start).click();
        await expect(waveform(page)).toBeVisible();
        await expect.poll(held).toBe(1);
        await leave(page, service);
        await expect.poll(held).toBe(0);
        await expect(waveform(page)).toHaveCount(0);
      });
    }
  });
}
