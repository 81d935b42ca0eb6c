import { expect, onTestFinished, test, vi } from "vitest";
import appConfig from "../../app.config";
import { selectApnsEnvironment } from "./apnsEnvironment";
import { APP_VERSION, resolveAppVersion } from "./appVersion";
import { BRAND } from "./brand";
import { withBrand } from "./brandText";

test("the phone builds carry the brand's names and the version that the app reports", () => {
  const { mobile } = BRAND;
  expect(appConfig).toMatchObject({
    name: mobile.name,
    slug: mobile.slug,
    scheme: mobile.scheme,
    version: APP_VERSION,
    ios: { bundleIdentifier: mobile.iosBundleId },
    android: {
      package: mobile.androidPackage,
      scheme: mobile.login.android.redirectUri.split(":")[0],
      adaptiveIcon: { backgroundColor: mobile.adaptiveIconBackground },
    },
  });
});

test.each([
  ["sandbox", "production"],
  ["production", "development"],
  ["", "development"],
  ["", "production"],
])(
  "with the setting %j, a %s build gets its pushes from where it tells the service",
  async (setting, build) => {
    vi.stubEnv("EXPO_PUBLIC_APNS_ENVIRONMENT", setting);
    vi.stubEnv("NODE_ENV", build);
    vi.resetModules();
    onTestFinished(() => {
      vi.unstubAllEnvs();
      vi.resetModules();
    });
    const { default: built } = await import("../../app.config");
    const environment = selectApnsEnvironment(setting, build === "development");
    const mode = environment === "sandbox" ? "development" : "production";
    expect(built.plugins).toContainEqual(["expo-notifications", { mode }]);
  },
);

test.each([
  [" 1.2.0 ", "0.1.13", "1.2.0"],
  [" ", "0.1.13", "0.1.13"],
  [undefined, "", "0.0.0-dev"],
])(
  "a build that declares version %j is %j otherwise and reports %j",
  (declared, other, version) => {
    expect(resolveAppVersion(declared, other)).toBe(version);
  },
);

test("messages get the brand's names, those made by a function too", () => {
  const product = { zh: "云", en: "Cloud" };
  const { hello } = withBrand(
    {
      hello: {
        zh: "{product}、{product}",
        en: (values: { name: string; brand?: string }) => `${values.name} on ${values.brand}`,
      },
    },
    { ...BRAND, name: "Corv", productName: product },
  );
  expect(hello.zh).toBe("云、云");
  expect(hello.en({ name: "Ann" })).toBe("Ann on Corv");
  expect(hello.en({ name: "Ann", brand: "hers" })).toBe("Ann on hers");
});
