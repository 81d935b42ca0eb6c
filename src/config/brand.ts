import type { SiteId } from "./sites";

export type LoginMethod = "clerk" | "browser";

/** How the account gateway knows this app on one platform. */
export type LoginClient = {
  clientId: string;
  /** The address that a sign-in in the browser returns to. */
  redirectUri: string;
  platform: "ios" | "android" | "web";
};

export type Brand = {
  name: string;
  productName: { zh: string; en: string };
  /** Stands beside the name where both are drawn as a mark. */
  wordmark: string;
  mobile: {
    name: string;
    slug: string;
    iosBundleId: string;
    androidPackage: string;
    scheme: string;
    adaptiveIconBackground: string;
  };
  login: Record<LoginClient["platform"], LoginClient>;
  auth: { method: LoginMethod; bySite: Partial<Record<SiteId, LoginMethod>> };
};

/** `app.config.ts` repeats what the phone builds need of it. */
export const BRAND: Brand = {
  name: "Corvane",
  productName: { zh: "Corvane Cloud", en: "Corvane Cloud" },
  wordmark: "Cloud",
  mobile: {
    name: "Corvane",
    slug: "corvane-cloud-mobile",
    iosBundleId: "com.corvane.cloud.ios",
    androidPackage: "com.corvane.cloud.android",
    scheme: "corvane",
    adaptiveIconBackground: "#1C396B",
  },
  login: {
    ios: {
      clientId: "corvane-ios",
      redirectUri: "com.corvane.cloud.ios:/desktop/callback",
      platform: "ios",
    },
    android: {
      clientId: "corvane-android",
      redirectUri: "com.corvane.cloud.android:/desktop/callback",
      platform: "android",
    },
    // Returns to wherever the app is served from; `gatewayClient` puts that address in front.
    web: { clientId: "corvane-web", redirectUri: "/desktop/callback", platform: "web" },
  },
  auth: { method: "clerk", bySite: { fallback: "browser" } },
};

/** Fills "{brand}" and "{product}". */
export function brandText(text: string, brand = BRAND, language: "zh" | "en" = "zh"): string {
  return text
    .replaceAll("{brand}", () => brand.name)
    .replaceAll("{product}", () => brand.productName[language]);
}
