/**
 * Draws the app's icons from `assets/icon.svg`: `npx tsx scripts/drawAppIcons.ts`, after a change of
 * that drawing. The PNG files are committed, since the phone builds want them in place.
 */
import { readFileSync } from "node:fs";
import { chromium } from "@playwright/test";
import { findBrowser } from "./browser.mjs";

const svg = readFileSync("assets/icon.svg", "utf8");
/** The phone cuts its own shape out of an adaptive icon, so that one has the mark alone, drawn smaller. */
const mark = svg
  .replace(/<rect[^>]*>/g, "")
  .replace("scale(.9)", "scale(.62)")
  .replace(/<g clip-path[^>]*>/, "<g>");

/** Ios cuts the corners itself, and lays white under whatever is see-through. */
const whole = svg
  .replace(/(<clipPath[^>]*><rect[^>]*) rx="\d+"/, "$1")
  .replace(/<rect[^>]* stroke=[^>]*>/, "");

async function draw() {
  const browser = await chromium.launch({ executablePath: findBrowser() });
  for (const [file, drawing, size] of [
    ["icon", svg, 1024],
    ["icon-mark", mark, 1024],
    ["icon-ios", whole, 1024],
    ["favicon", svg, 64],
  ] as const) {
    const page = await browser.newPage({ viewport: { width: size, height: size } });
    await page.setContent(
      `<style>body{margin:0}svg{display:block;width:${size}px;height:${size}px}</style>${drawing}`,
    );
    await page.screenshot({ path: `assets/${file}.png`, omitBackground: true });
    await page.close();
  }
  await browser.close();
}

void draw();
