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
const built = await steps.step(
  "Bundles for browser and phone",
  ["npx", "expo", "export", "-p", "web", "-p", "android"],
  { env: { CI: "1", EXPO_PUBLIC_LOCAL_SERVICE: "http://127.0.0.1:18787" } },
);
if (!browser) steps.fail("Journeys: no browser found");
else if (built) {
  await steps.step("Journeys", ["npx", "playwright", "test"], { count: countPlaywright });
}
steps.finish();
