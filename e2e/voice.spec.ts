import type { LocalService } from "@local-service/localService";
import type { Page } from "@playwright/test";
import { expect, test } from "./journey";
import { watchMicrophone } from "./microphone";
import { signIn } from "./signIn";

const TIDES = "Why the tide clock is late";
const SENTENCE = "Run the tests again and tell me which ones fail.";
/** Speaking takes its time. */
const SLOW = { timeout: 15_000 };

const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true });
const message = (page: Page) => page.getByRole("textbox", { name: "Message", exact: true });
const waveform = (page: Page) => page.getByRole("img", { name: "Recording waveform" });

async function openHome(page: Page) {
  await page.goto("/");
  await signIn(page);
  await expect(button(page, "Menu")).toBeVisible();
}

async function openChat(page: Page) {
  await openHome(page);
  await page.goto("/sessions");
  await page.getByText(TIDES).last().click();
  await expect(message(page)).toBeVisible();
}

/** How many bars stand clearly higher than those of silence. */
const loudBars = (page: Page) =>
  waveform(page).evaluate(
    (wave) => [...wave.children].filter((bar) => bar.getBoundingClientRect().height > 12).length,
  );

const setVisibility = (page: Page, value: "hidden" | "visible") =>
  page.evaluate((value) => {
    Object.defineProperty(document, "visibilityState", { value, configurable: true });
    document.dispatchEvent(new Event("visibilitychange"));
  }, value);

test("a dictation can be taken back, or sent while it still runs", async ({ page }) => {
  await openChat(page);
  await message(page).fill("Thanks.");
  await button(page, "Voice input").click();
  await expect(message(page)).toHaveValue(/^Thanks\. Run the/, SLOW);
  await page.keyboard.press("Escape");
  await expect(message(page)).toHaveValue("Thanks.");

  await button(page, "Voice input").click();
  await expect.poll(() => loudBars(page)).toBeGreaterThan(0);
  await expect(message(page)).toHaveValue(`Thanks. ${SENTENCE}`, SLOW);
  await button(page, "Send").click();
  await expect(message(page)).toHaveValue("");
  await expect(page.getByText(`Thanks. ${SENTENCE}`)).toBeVisible();
});

test("the last words of a long dictation stay in sight", async ({ page }) => {
  await openChat(page);
  await message(page).fill("One more line.\n".repeat(20));
  await message(page).evaluate((field) => field.scrollTo(0, 0));
  await button(page, "Voice input").click();
  await expect(message(page)).toHaveValue(/\nRun the/, SLOW);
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
    await expect.poll(() => loudBars(page), SLOW).toBeGreaterThan(0);
    await button(page, "Stop recording").click();
    await expect(page.getByText("Your recording wasn’t saved.")).toBeVisible();
    await expect(message(page)).toHaveValue("");
    expect(await held()).toBe(0);
  });
});

const WAYS_OUT: Record<string, (page: Page, service: LocalService) => Promise<unknown>> = {
  "going back": (page) => page.goBack(),
  "the background": (page) => setVisibility(page, "hidden"),
  "a sign-out": async (page, service) => {
    service.gateway.rejectAll();
    service.tokens.rejectAll();
    service.hub.closeAll(4401, "");
    await expect(button(page, "Continue with Corvane")).toBeVisible(SLOW);
  },
};

for (const [recogniser, start] of [
  ["browser", "Voice input"],
  ["none", "Start recording"],
] as const) {
  test.describe(`after “${start}” the microphone is released by`, () => {
    test.use({ recogniser });

    for (const [way, leave] of Object.entries(WAYS_OUT)) {
      test(way, async ({ page, service }) => {
        const held = await watchMicrophone(page);
        await openChat(page);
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
