/** `npm test`: everything that must hold, on a fresh clone as well. */
import { fileURLToPath } from "node:url";
import { ensureBrowser } from "./browser.mjs";
import { check } from "./check.mjs";
import { ensurePackages } from "./install.mjs";
import { countPlaywright, createSteps } from "./steps.mjs";

process.chdir(fileURLToPath(new URL("..", import.meta.url)));
ensurePackages();
const browser = ensureBrowser();
const steps = createSteps();
await check(steps);
const env = { CI: "1" };
const journeys = (title, ...projects) => {
  const command = ["npx", "playwright", "test", ...projects.map((name) => `--project=${name}`)];
  return steps.step(title, command, { count: countPlaywright });
};
if (!browser) steps.fail("Journeys in the browser: no browser found");
const forBrowser = async () => {
  const title = "Bundles for the browser and for Android’s release";
  const command = ["npm", "run", "bundle-web", "--", "-p", "android"];
  const built = await steps.step(title, command, { env });
  if (built && browser) await journeys("Journeys in the browser", "browser");
};
const forPhones = async () => {
  const title = "Development bundles for Android and iOS";
  const built = await steps.step(title, ["npm", "run", "bundle-phones"], { env });
  if (built) await journeys("The Android and iOS builds on a pretend phone", "android", "ios");
};
await Promise.all([forBrowser(), forPhones()]);
steps.finish();
