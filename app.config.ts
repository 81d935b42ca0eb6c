import type { ExpoConfig } from "expo/config";

/** Names and ids are repeated from `src/config/brand.ts`; `brand.test.ts` holds the two together. */
const config: ExpoConfig = {
  name: "Corvane",
  slug: "corvane-cloud-mobile",
  scheme: "corvane",
  version: process.env.EXPO_PUBLIC_APP_VERSION || "0.1.13",
  orientation: "portrait",
  userInterfaceStyle: "automatic",
  icon: "./assets/icon.png",
  ios: { bundleIdentifier: "com.corvane.cloud.ios", supportsTablet: false },
  android: {
    package: "com.corvane.cloud.android",
    // A sign-in in the browser returns to it.
    scheme: "com.corvane.cloud.android",
    adaptiveIcon: { foregroundImage: "./assets/icon-mark.png", backgroundColor: "#1C396B" },
  },
  web: { bundler: "metro", output: "single", favicon: "./assets/favicon.png" },
  plugins: ["expo-asset", "expo-font", "expo-localization", "expo-secure-store", "expo-sqlite"],
  experiments: { reactCompiler: true },
};

export default config;
