/**
 * `npm run pictures`: every screen in both languages and modes, on contact sheets in `pictures`. It
 * takes the web build in `dist`, which `npm test` leaves there.
 */
import { mkdir } from "node:fs/promises";
import { createLocalService } from "@local-service/createLocalService";
import type { Browser } from "@playwright/test";
import { EveryRoute, stopName } from "../e2e/everyRoute";
import { withBuiltApp } from "../e2e/withBuiltApp";

const FOLDER = "pictures";
const PHONE = { width: 412, height: 915 };
/**
 * Two full rows, as the sheet's grid has five columns.
 */
const SCREENS_A_SHEET = 10;

type Look = { locale: "en-US" | "zh-CN"; colorScheme: "light" | "dark" };
type Picture = { name: string; png: Buffer };

const LOOKS: Look[] = [
  { locale: "en-US", colorScheme: "light" },
  { locale: "zh-CN", colorScheme: "dark" },
  { locale: "zh-CN", colorScheme: "light" },
  { locale: "en-US", colorScheme: "dark" },
];

async function takeAll(browser: Browser, baseURL: string, look: Look): Promise<Picture[]> {
  // The look's two fields are context options by name, so the spread sets the browser's language
  // and colour scheme before the first page loads.
  const context = await browser.newContext({ viewport: PHONE, baseURL, ...look });
  context.setDefaultTimeout(120_000);
  const page = await context.newPage();
  const app = new EveryRoute(page);
  await app.signIn();
  const pictures: Picture[] = [];
  // One page goes through all stops, signed in once, so a stop is opened in whatever state the
  // ones before it left.
  for (const stop of await app.stops()) {
    await app.open(stop);
    pictures.push({ name: stopName(stop), png: await page.screenshot() });
  }
  await context.close();
  return pictures;
}

async function drawSheet(browser: Browser, pictures: Picture[], path: string): Promise<void> {
  // Five columns of 340 and four gaps of 16 make 1764; with 16 of padding on both sides that is
  // 1796, which just fits.
  const page = await browser.newPage({ viewport: { width: 1800, height: 1000 } });
  await page.setContent(`
    <style>
      body { margin: 0; padding: 16px; display: grid; grid-template-columns: repeat(5, 340px); gap: 16px; }
      figure { margin: 0; font: 12px sans-serif; overflow-wrap: anywhere; }
      img { width: 100%; display: block; box-shadow: 0 0 0 1px #888; }
    </style>`);
  // The function runs inside the page and sees only what is passed to it. Buffers are therefore
  // turned into data addresses first, and the name is appended as text, not parsed as HTML.
  await page.evaluate(
    (all) => {
      for (const { name, address } of all) {
        const image = Object.assign(new Image(), { src: address });
        const figure = document.createElement("figure");
        figure.append(image, name);
        document.body.append(figure);
      }
    },
    pictures.map(({ name, png }) => ({
      name,
      address: `data:image/png;base64,${png.toString("base64")}`,
    })),
  );
  // At 340 wide a screen is about 755 high, so two rows outgrow the window and need the full page.
  await page.screenshot({ path, fullPage: true });
  await page.close();
}

void withBuiltApp(createLocalService({ scenario: "busy", pace: 0.02 }), async (browser, url) => {
  await mkdir(FOLDER, { recursive: true });
  // The looks run side by side in one browser, each in its own context, so language and sign-in
  // don't mix.
  await Promise.all(
    LOOKS.map(async (look) => {
      const pictures = await takeAll(browser, url, look);
      // With 23 pictures, `from` is 0, 10 and 20: sheets 1 and 2 hold ten each and sheet 3 the
      // last three.
      for (let from = 0; from < pictures.length; from += SCREENS_A_SHEET) {
        const name = `${look.locale}-${look.colorScheme}-${from / SCREENS_A_SHEET + 1}.png`;
        await drawSheet(browser, pictures.slice(from, from + SCREENS_A_SHEET), `${FOLDER}/${name}`);
        console.log(`${FOLDER}/${name}`);
      }
    }),
  );
});
