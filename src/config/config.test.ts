import { afterEach, expect, test, vi } from "vitest";

/** Build settings are read when the modules load, so each case loads them anew. */
async function load(settings: Record<string, string>) {
  vi.resetModules();
  for (const [name, value] of Object.entries(settings)) vi.stubEnv(name, value);
  const { config } = await import("./config");
  const { setCurrentSite } = await import("./activeSite");
  const { siteLinks } = await import("./siteLinks");
  const { activeOf, sitePlan } = await import("./sites");
  const { siteUrl } = await import("./hosts");
  return {
    config,
    setCurrentSite,
    siteLinks,
    siteUrl,
    activeOf,
    plan: sitePlan(config.siteInputs),
  };
}

const REAL = {
  EXPO_PUBLIC_PRIMARY_API: "https://api.one.example/",
  EXPO_PUBLIC_PRIMARY_GATEWAY: "https://one.example/gateway",
  EXPO_PUBLIC_PRIMARY_CONSOLE: "https://console.one.example",
  EXPO_PUBLIC_FALLBACK_API: "https://api.two.example",
  EXPO_PUBLIC_FALLBACK_GATEWAY: "https://two.example/gateway",
  EXPO_PUBLIC_FALLBACK_CONSOLE: "https://console.two.example",
  EXPO_PUBLIC_DOCS_BASE: "https://docs.one.example",
};

afterEach(() => {
  vi.unstubAllEnvs();
  vi.resetModules();
});

test("a local run ignores every other address and signs in with the browser", async () => {
  const local = "http://127.0.0.1:18790";
  const { config, plan, siteLinks } = await load({
    ...REAL,
    EXPO_PUBLIC_LOCAL_SERVICE: local,
    EXPO_PUBLIC_ENVIRONMENT: "prod",
    EXPO_PUBLIC_API_BASE: "https://api.one.example",
  });
  expect(plan.sites.fallback).toBeNull();
  expect(config.authEnv).toMatchObject({ name: "test", gatewayBase: local, workbenchBase: local });
  expect(config.loginRoute).toEqual({ method: "browser", authorizeBase: local });
  expect(siteLinks().docs).toBe(`${local}/cn`);
});

test("only a development build that names no service looks for the local one", async () => {
  const development = await load({ NODE_ENV: "development" });
  expect(development.config.apiBase).toBe("http://127.0.0.1:18787");
  const filledIn = await load({ NODE_ENV: "development", ...REAL });
  expect(filledIn.config.authEnv).toMatchObject({
    name: "prod",
    workbenchBase: "https://api.one.example",
  });
  vi.unstubAllEnvs();
  const release = await load({ NODE_ENV: "production" });
  expect(release.config.apiBase).toBe("");
});

test("sign-in and legal pages follow the site that start-up chose", async () => {
  const { config, setCurrentSite, siteLinks, activeOf, plan } = await load(REAL);
  expect(config.apiBase).toBe("https://api.one.example");
  expect(config.loginRoute).toEqual({ method: "clerk" });
  expect(siteLinks().terms).toBe("https://one.example/legal/terms");

  const { fallback } = plan.sites;
  if (!fallback) throw new Error("The second site is missing");
  setCurrentSite(activeOf(plan, fallback, "geo"));
  expect(config.authEnv).toMatchObject({
    name: "prod",
    gatewayBase: "https://two.example/gateway",
    workbenchBase: "https://api.two.example",
  });
  expect(config.loginRoute).toEqual({
    method: "browser",
    authorizeBase: "https://console.two.example",
  });
  expect(siteLinks()).toEqual({
    terms: "https://two.example/legal/terms",
    privacy: "https://two.example/legal/privacy",
    docs: "https://docs.one.example/cn",
  });
});

test("a pinned API leaves one candidate, and its sign-in stays that of the site", async () => {
  const { config, plan } = await load({ ...REAL, EXPO_PUBLIC_API_BASE: "https://trial.example" });
  expect(plan.sites.fallback).toBeNull();
  expect(config.authEnv).toMatchObject({
    gatewayBase: "https://one.example/gateway",
    workbenchBase: "https://trial.example",
  });
});

test.each([
  ["https://One.example/help?a=1#b", "api.two.example:443", "https://two.example/help?a=1#b"],
  ["https://console.one.example", "TWO.example", "https://console.two.example"],
  ["https://one.example/help", "api.one.example", "https://one.example/help"],
  ["https://one.example/help", "eviltwo.example", "https://one.example/help"],
  ["http://one.example/help", "api.two.example", "http://one.example/help"],
  ["https://one.example.evil/help", "api.two.example", "https://one.example.evil/help"],
])("%s is seen on %s as %s", async (link, host, seen) => {
  const { siteUrl } = await load(REAL);
  expect(siteUrl(link, host)).toBe(seen);
});

test("only a development build holds a developer's token", async () => {
  const settings = { EXPO_PUBLIC_DEV_TOKEN: "mock.ann", EXPO_PUBLIC_AUTO_LOGIN: "true" };
  const development = await load({ ...settings, NODE_ENV: "development" });
  expect(development.config).toMatchObject({ devToken: "mock.ann", autoLogin: true });
  const release = await load({ ...settings, NODE_ENV: "production" });
  expect(release.config.devToken).toBeUndefined();
});
