import { expect, test } from "@playwright/test";
import { CANVAS_JS } from "@/common/webView/canvasScript";

const DARK = "rgb(18, 18, 18)";
const CLEAR = "rgba(0, 0, 0, 0)";
const FOLLOWS = '<meta name="color-scheme" content="light dark">';

test.use({ colorScheme: "dark" });

// The phone's own view of a page is white below it.
for (const [page, contentType, body, colour] of [
  ["plain text", "text/plain", "06:12", DARK],
  ["JSON", "application/json", '{ "high": "06:12" }', DARK],
  ["a page that follows the look", "text/html", `${FOLLOWS}06:12`, DARK],
  ["one with a background", "text/html", `${FOLLOWS}<body style="background: #246">06:12`, CLEAR],
  ["one that knows of no dark look", "text/html", "06:12", CLEAR],
] as const) {
  test(`in the dark look, ${page} on a phone is legible`, async ({ page: browser }) => {
    await browser.route("**", (route) => route.fulfill({ contentType, body }));
    await browser.goto("http://tides.test/");
    await browser.evaluate(CANVAS_JS);
    await expect(browser.locator(":root")).toHaveCSS("background-color", colour);
  });
}
