/**
 * Draws the README's picture of the app: `npx tsx scripts/drawReadmePicture.ts`. It takes the web
 * build in `dist`, which `npm test` leaves there.
 */
import { createLocalService } from "@local-service/createLocalService";
import type { Browser } from "@playwright/test";
import { signIn } from "../e2e/signIn";
import { withBuiltApp } from "../e2e/withBuiltApp";

const FILE = "assets/readme.png";
const PHONE = { width: 412, height: 892 };
/** How long the agent of the middle picture has worked by then. */
const AT_WORK_MS = 21_000;

async function takePictures(browser: Browser, url: string): Promise<string[]> {
  // Each picture gets a new context and signs in anew, since colour scheme and storage belong to
  // the context. An empty `path` stays on the screen that follows the sign-in.
  const take = async (colorScheme: "light" | "dark", path: string, message?: string) => {
    const context = await browser.newContext({
      viewport: PHONE,
      deviceScaleFactor: 1.5,
      colorScheme,
    });
    const page = await context.newPage();
    await page.goto(url);
    await signIn(page);
    // The sign-in must have led to the home screen before another address is opened.
    await page.getByText("Recent").waitFor();
    if (path) await page.goto(url + path);
    if (message) {
      await page.getByRole("textbox").fill(message);
      await page.getByRole("button", { name: "Send" }).click();
      // A fixed wait, because the picture is to show the agent in the middle of its work; the
      // pause below comes on top of it.
      await page.waitForTimeout(AT_WORK_MS);
    }
    await page.waitForTimeout(1500);
    const picture = await page.screenshot();
    await context.close();
    return picture.toString("base64");
  };
  // Taken one after another; this order is the order from left to right on the sheet.
  return [
    await take("light", ""),
    await take("light", "/chat/ses_search", "Look at the checkout"),
    await take("dark", "/chat/ses_seeds"),
  ];
}

async function draw(browser: Browser, url: string) {
  const pictures = await takePictures(browser, url);
  const sheet = await browser.newPage({
    viewport: { width: 1000, height: 700 },
    deviceScaleFactor: 1.5,
  });
  // Three pictures of 296, two gaps of 24 and the padding make 976, and the height comes to about
  // 681, so the row fits the window of 1000 by 700.
  await sheet.setContent(`
    <style>
      body { margin: 0; padding: 20px; display: inline-flex; gap: 24px; }
      img { width: 296px; border-radius: 26px; box-shadow: 0 0 0 1px #8884, 0 6px 18px #0002; }
    </style>
    ${pictures.map((picture) => `<img src="data:image/png;base64,${picture}">`).join("")}`);
  // The body is `inline-flex` and shrinks to the pictures, so its screenshot has no empty margin
  // beyond the padding.
  await sheet.locator("body").screenshot({ path: FILE, omitBackground: true });
}

void withBuiltApp(createLocalService({ scenario: "busy", pace: 1 }), draw);
