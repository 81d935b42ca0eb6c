import { expect, test } from "vitest";
import appConfig from "../../app.config";
import { APP_VERSION } from "./appVersion";
import { BRAND } from "./brand";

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
      adaptiveIcon: { backgroundColor: mobile.adaptiveIconBackground },
    },
  });
});
