/** `npm run check`: format, lint, types and unit tests; the quick half of `npm test`. */
import { fileURLToPath } from "node:url";
import { ensurePackages } from "./install.mjs";
import { countVitest, createSteps } from "./steps.mjs";

export async function check(steps) {
  // Each of them leaves most of the machine idle, so they share it.
  await Promise.all([
    steps.step("Format and lint", ["npx", "biome", "check", "--error-on-warnings", "."]),
    steps.step("Types", ["npx", "tsc", "-p", "tsconfig.json"]),
    steps.step("Types for the phone", ["npx", "tsc", "-p", "tsconfig.phone.json"]),
    steps.step("Types for the browser", ["npx", "tsc", "-p", "tsconfig.web.json"]),
    steps.step("Chinese texts", ["npx", "tsx", "scripts/checkTexts.ts"]),
    steps.step("React Compiler", ["node", "scripts/checkCompiled.mjs"]),
  ]);
  await steps.step("Unit tests", ["npx", "vitest", "run"], { count: countVitest });
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  ensurePackages();
  const steps = createSteps();
  await check(steps);
  steps.finish();
}
