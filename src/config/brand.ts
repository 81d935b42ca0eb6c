import { buildSettings } from "./buildSettings";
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
  id: string;
  name: string;
  productName: { zh: string; en: string };
  /** Stands beside the name where both are drawn as a mark. */
  wordmark: string;
  supportEmail: string | null;
  links: { terms: string; privacy: string; docs: string };
  mobile: {
    name: string;
    slug: string;
    iosBundleId: string;
    androidPackage: string;
    scheme: string;
    adaptiveIconBackground: string;
    login: Record<LoginClient["platform"], LoginClient>;
  };
  auth: {
    method: LoginMethod;
    bySite: Partial<Record<SiteId, LoginMethod>>;
    /** Where the page to sign in on lies; null leaves it to the site's console. */
    authorizeBase: string | null;
  };
};

const { localService, primary, docsBase } = buildSettings;
/** The legal pages stand on the account gateway's host, beside its path. */
const home = /^\w+:\/\/[^/]*/.exec(localService || primary.gatewayBase)?.[0] ?? "";

/** `app.config.ts` repeats what the phone builds need of it. */
export const BRAND: Brand = {
  id: "corvane",
  name: "Corvane",
  productName: { zh: "Corvane Cloud", en: "Corvane Cloud" },
  wordmark: "Cloud",
  supportEmail: null,
  links: {
    terms: `${home}/legal/terms`,
    privacy: `${home}/legal/privacy`,
    docs: `${localService || docsBase}/cn`,
  },
  mobile: {
    name: "Corvane",
    slug: "corvane-cloud-mobile",
    iosBundleId: "com.corvane.cloud.ios",
    androidPackage: "com.corvane.cloud.android",
    scheme: "corvane",
    adaptiveIconBackground: "#1C396B",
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
  },
  auth: { method: "clerk", bySite: { fallback: "browser" }, authorizeBase: null },
};

export const IOS_BUNDLE_ID = BRAND.mobile.iosBundleId;
