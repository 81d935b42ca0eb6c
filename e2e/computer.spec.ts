import type { LocalService } from "@local-service/localService";
import type { Locator, Page } from "@playwright/test";
import { expectAccessible } from "./accessible";
import { answer, button, pressUntil, write } from "./controls";
import { expect, test } from "./journey";
import { openChatAt } from "./openChatAt";
import { visit } from "./visit";

// Each goes through several screens, and loads the desktop more than once.
test.describe.configure({ timeout: 180_000 });

const ofMara = ({ computers }: LocalService) => computers.of("usr_mara");
const flowers = (service: LocalService) => ofMara(service).desktop.flowers;
const status = (page: Page, text: string | RegExp) => page.getByText(text);
const inControl = (page: Page) => status(page, /^You’re in control/);

/** The live desktop. Until it works, it is transparent. */
const screen = (page: Page) => page.locator("iframe").contentFrame().locator("canvas");

async function openLive(page: Page): Promise<void> {
  await button(page, "Menu").waitFor();
  await page.getByRole("button", { name: /^Cloud computer/ }).click();
  await expect(status(page, "Watching · view only")).toBeVisible();
}

/** The app asks first, about the agents' tasks or the other device. */
async function confirmTakeover(page: Page, outcome: Locator): Promise<void> {
  await button(page, "Take over").click();
  const question = page.getByRole("alertdialog", { name: /^Take over / });
  await pressUntil(question.getByRole("button", { name: "Take over" }), outcome);
}

async function takeOver(page: Page): Promise<void> {
  // By then it knows of them.
  await expect(status(page, /^(Agent operating|Taken over on another device)/)).toBeVisible();
  await confirmTakeover(page, inControl(page));
  await expect(button(page, "Keyboard")).toBeEnabled();
}

/** What is typed before the desktop has the focus goes nowhere. */
async function openKeyboard(page: Page): Promise<void> {
  await button(page, "Keyboard").click();
  const takesKeys = () =>
    screen(page).evaluate(() => document.hasFocus() && document.activeElement !== document.body);
  await expect.poll(takesKeys).toBe(true);
}

/** Presses the desktop where it shows this place. */
async function pressAt(desktop: Locator, x: number, y: number): Promise<void> {
  const box = await desktop.boundingBox();
  if (!box) throw new Error("The desktop isn't there");
  await desktop.page().mouse.click(box.x + x * box.width, box.y + y * box.height);
}

/** What the live page has painted. */
const lines = (page: Page): Promise<string[]> =>
  screen(page).evaluate(() =>
    // biome-ignore lint/security/noGlobalEval: the page's own variable is out of reach otherwise.
    (globalThis.eval("picture") as { text?: string }[]).flatMap(({ text }) => text ?? []),
  );

test("somebody watches the agent at work, takes over, plants and writes, and hands back", async ({
  page,
  service,
}) => {
  const session = service.sessions.add("usr_mara", {
    session_id: "ses_watering",
    state: "running",
    tool_exec_site: "cloud",
  });
  await visit(page, "/");
  await openLive(page);
  await expectAccessible(page);
  const input = { command: "water --bed 3" };
  const step = { tool_call_id: "call_1", tool: "Bash", phase: "started", input };
  service.sessions.append(session, "tool", step);
  await expect.poll(() => lines(page)).toContain("$ water --bed 3");
  await pressAt(screen(page), 0.5, 0.8);

  await takeOver(page);
  await expectAccessible(page);
  await pressAt(screen(page), 0.25, 0.9);
  await expect.poll(() => flowers(service).length).toBe(1);
  await openKeyboard(page);
  await page.keyboard.type("Water them ");
  await page.keyboard.insertText("浇水");
  await expect.poll(() => lines(page).then((all) => all.join(" "))).toContain("Water them 浇水");
  await button(page, "Hand back").click();
  await expect(page.getByText("Handed back")).toBeVisible();
  await expect(button(page, "Menu")).toBeVisible();
  expect(ofMara(service).controller).toBeUndefined();

  await page.goto("/computer");
  await expect(button(page, "Full screen")).toBeVisible();
  const [flower] = flowers(service);
  const heart = await page
    .locator("img")
    .first()
    .evaluate(
      async (image: HTMLImageElement, { x, y }) => {
        await image.decode();
        const canvas = Object.assign(document.createElement("canvas"), {
          width: 1280,
          height: 800,
        });
        const pen = canvas.getContext("2d");
        pen?.drawImage(image, 0, 0, 1280, 800);
        return [...(pen?.getImageData(x, y, 1, 1).data ?? [])];
      },
      { x: flower?.x ?? 0, y: (flower?.y ?? 0) - Math.round(47 * (0.4 + (flower?.y ?? 0) / 800)) },
    );
  expect(heart).toEqual([0xe9, 0xb6, 0x3f, 255]);
});

test("an agent that needs somebody on its computer gets one, and the chat tells for how long", async ({
  page,
}) => {
  await openChatAt(page, "ses_packets");
  await write(page, "Log in to the bank.");
  await answer(page.getByRole("button", { name: /^Agent needs you on the cloud computer/ }));
  await expect(page.getByRole("img", { name: "Cloud computer" })).toBeVisible();
  await button(page, "View live").click();
  await takeOver(page);
  await button(page, "Hand back").click();
  await expect(page.getByText("Linux cloud computer")).toBeVisible();
  await button(page, "Close").click();
  await expect(page.getByText(/^You used the cloud server for/)).toBeVisible();
});

test("of two devices the second takes over; the first goes back to watching what it does", async ({
  page,
  browser,
  baseURL,
  service,
}) => {
  await visit(page, "/");
  await openLive(page);
  await takeOver(page);
  const other = await browser.newPage({ baseURL });
  await visit(other, "/");
  await other.getByRole("button", { name: /^Cloud computer/ }).click();
  await expect(status(other, /^Taken over on another device/)).toBeVisible();
  await takeOver(other);

  await expect(status(page, /^Taken over on another device/)).toBeVisible();
  await expect(button(page, "Close")).toBeVisible();
  await pressAt(screen(page), 0.5, 0.8);
  await openKeyboard(other);
  await other.keyboard.type("Mine now");
  await expect.poll(() => lines(page).then((all) => all.join(" "))).toContain("Mine now");
  expect(flowers(service)).toEqual([]);
  await other.close();
});

const WAYS_OUT: [string, (page: Page) => Promise<unknown>][] = [
  ["Hand back", (page) => button(page, "Hand back").click()],
  ["Escape", (page) => page.keyboard.press("Escape")],
  ["the browser's Back", (page) => page.goBack()],
];

test("whichever way the screen is left, nobody stays in control", async ({ page, service }) => {
  await visit(page, "/");
  for (const [name, leave] of WAYS_OUT) {
    await test.step(name, async () => {
      await openLive(page);
      await takeOver(page);
      expect(ofMara(service).controller).toBeDefined();
      await leave(page);
      await expect(inControl(page)).toBeHidden();
      await expect.poll(() => ofMara(service).controller).toBeUndefined();
    });
  }
  await test.step("without waiting for the answer to Hand back", async () => {
    await openLive(page);
    await takeOver(page);
    service.trouble.call({ operation: "preview.ReleaseDesktopControl", hold: true });
    await button(page, "Hand back").click();
    await button(page, "Close").click();
    await expect(button(page, "Menu")).toBeVisible();
    service.trouble.clear();
    await expect.poll(() => ofMara(service).controller).toBeUndefined();
  });
  await test.step("while control is still on its way", async () => {
    await page.goto("/computer");
    await expect(page.getByText("On this computer")).toBeVisible();
    service.trouble.call({ operation: "preview.OpenDesktop", hold: true });
    await confirmTakeover(page, page.getByText("Connecting…"));
    await page.goBack();
    await expect(button(page, "Full screen")).toBeVisible();
    service.trouble.clear();
    await expect.poll(() => ofMara(service).controller).toBeUndefined();
  });
});

test("a cut stream comes back by itself, a dead relay is left, and Retry ends a lasting failure", async ({
  page,
  service,
}) => {
  const frame = page.locator("iframe");
  const watching = status(page, "Watching · view only");
  const cut = async () => {
    const src = (await frame.getAttribute("src")) ?? "";
    ofMara(service).cut();
    await expect(frame).not.toHaveAttribute("src", src);
  };
  await page.clock.install();
  // The desktop opens all the same.
  const snapshots = { operation: "preview.GetDesktopSnapshot", times: 99 };
  service.trouble.call({ ...snapshots, code: "ENV_NOT_READY" });
  await visit(page, "/");
  await openLive(page);
  service.trouble.clear();
  await cut();
  await expect(watching).toBeVisible();

  ofMara(service).state = "stopped";
  ofMara(service).cut();
  await expect(page.getByText("The cloud computer is stopped")).toBeVisible();
  ofMara(service).state = "ready";
  await page.clock.fastForward(30_000);
  await expect(watching).toBeVisible();

  service.computers.blank = "relay";
  await cut();
  await expect(page.getByText("Reconnecting…")).toBeVisible();
  await page.clock.fastForward(15_000);
  await expect(watching).toBeVisible();

  service.computers.blank = "always";
  await cut();
  const failed = page.getByText("Can’t connect right now");
  await expect(async () => {
    await page.clock.fastForward(20_000);
    await expect(failed).toBeVisible({ timeout: 500 });
  }).toPass();
  service.computers.blank = "never";
  await button(page, "Retry").click();
  await expect(watching).toBeVisible();
});
