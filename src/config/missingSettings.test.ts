/*
 * Checks which setting names `missingSettings` returns for builds that set only some of them. Each
 * row stubs its variables first and imports the modules afterwards, then takes one site from the
 * plan through `activeOf` to the function under test.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";

// Build settings are read when the modules load, and another test may have loaded them.
beforeEach(() => {
  vi.resetModules();
});

afterEach(() => {
  vi.unstubAllEnvs();
  vi.resetModules();
});

const SITES = {
  PRIMARY_API: "https://api.one.example",
  PRIMARY_GATEWAY: "https://one.example/gateway",
  FALLBACK_API: "https://api.two.example",
  FALLBACK_GATEWAY: "https://two.example/gateway",
  FALLBACK_CONSOLE: "https://console.two.example",
};

test.each([
  [{ API_BASE: "https://api.example" }, "primary", ["PRIMARY_GATEWAY", "CLERK_KEY"]],
  [SITES, "primary", ["CLERK_KEY"]],
  [SITES, "fallback", []],
  [{ ENVIRONMENT: "test", LOGIN_METHOD: "browser" }, "primary", ["TEST_GATEWAY", "TEST_CONSOLE"]],
  [{ LOCAL_SERVICE: "http://127.0.0.1:18790" }, "primary", []],
] as const)("a build with %j lacks for signing in on its %s site: %j", async (given, id, lacks) => {
  for (const [name, value] of Object.entries(given)) vi.stubEnv(`EXPO_PUBLIC_${name}`, value);
  const { config } = await import("./config");
  const { setCurrentSite } = await import("./activeSite");
  const { activeOf, sitePlan } = await import("./sites");
  const { missingSettings } = await import("./missingSettings");
  const plan = sitePlan(config.siteInputs);
  const site = activeOf(plan, plan.sites[id] ?? plan.sites.primary, "single");
  // Must come before `config.loginRoute` is read, as the route depends on the site in use: with
  // the same settings the primary site lacks a Clerk key, while the fallback one signs in by
  // browser and has its console.
  setCurrentSite(site);
  const names = lacks.map((name) => `EXPO_PUBLIC_${name}`);
  expect(missingSettings(site, config.loginRoute)).toEqual(names);
});
