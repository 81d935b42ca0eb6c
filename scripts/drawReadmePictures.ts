/**
 * Walks the README's main road and draws its pictures: `npx tsx scripts/drawReadmePictures.ts`. It
 * takes the web build in `dist`, which `npm test` leaves there, and the agent's own pace.
 */
import { createLocalService } from "@local-service/createLocalService";
import type { Browser } from "@playwright/test";
import { acceptRisks } from "../e2e/controls";
import { signIn } from "../e2e/signIn";
import { withBuiltApp } from "../e2e/withBuiltApp";

const PHONE = { width: 412, height: 892 };
const SHARPNESS = 1.5;
/** Longer than any sheet slides or any card fades. */
const SETTLE_MS = 1500;

/**
 * One page plays a single conversation from the first message to the menu. Each step starts from
 * the screen that the one before it left, so the order can't be changed.
 */
async function walk(browser: Browser, url: string) {
  const context = await browser.newContext({ viewport: PHONE, deviceScaleFactor: SHARPNESS });
  // The waits below last as long as the agent takes to get there, and this is their limit.
  context.setDefaultTimeout(90_000);
  const page = await context.newPage();
  // Without `exact`, "Start" would also match "Ask or start a task…". Where several buttons bear
  // the name, `last` takes the one latest in the document.
  const button = (name: string) => page.getByRole("button", { name, exact: true }).last();
  const take = async () => {
    // The pointer still rests on what was clicked last; in the corner it leaves no hover effect
    // there.
    await page.mouse.move(0, 0);
    await page.waitForTimeout(SETTLE_MS);
    return page.screenshot();
  };

  await page.goto(url);
  await signIn(page);
  await page.getByText("Recent").waitFor();
  const home = await take();

  await button("Ask or start a task…").click();
  await page.getByRole("textbox").fill("A voucher counts twice at the checkout. Find out why.");
  const sheet = await take();
  await button("Start").click();
  await acceptRisks(page);
  // This text is the sign that the agent is under way but not done, so the picture must follow at
  // once.
  await page.getByText("2 steps").waitFor();
  const atWork = await take();

  // Switches the open page to dark without loading it again, so the conversation goes on and the
  // second row of pictures is dark.
  await page.emulateMedia({ colorScheme: "dark" });
  await button("Approve").waitFor();
  const asking = await take();
  await button("Approve").click();
  // The button leaves the page when the run is over, which makes its absence the signal for the
  // finished answer.
  await button("Stop").waitFor({ state: "detached" });
  const done = await take();

  // The heading is found by the first words of the message sent above; change both together.
  await page.getByRole("heading", { level: 1, name: /^A voucher/ }).click();
  const menu = await take();
  // The keys end up in the file names, such as `assets/readme-start.png`, and each list is one row
  // from left to right.
  return { start: [home, sheet, atWork], answer: [asking, done, menu] };
}

async function drawSideBySide(browser: Browser, pictures: Buffer[], path: string) {
  const page = await browser.newPage({
    viewport: { width: 1000, height: 700 },
    deviceScaleFactor: SHARPNESS,
  });
  await page.setContent(`
    <style>
      body { margin: 0; padding: 20px; display: inline-flex; gap: 24px; }
      img { width: 296px; border-radius: 26px; box-shadow: 0 0 0 1px #8884, 0 6px 18px #0002; }
    </style>
    ${pictures.map((png) => `<img src="data:image/png;base64,${png.toString("base64")}">`).join("")}`);
  await page.locator("body").screenshot({ path, omitBackground: true });
}

void withBuiltApp(createLocalService({ scenario: "busy", pace: 1 }), async (browser, url) => {
  for (const [name, pictures] of Object.entries(await walk(browser, url))) {
    await drawSideBySide(browser, pictures, `assets/readme-${name}.png`);
  }
});
