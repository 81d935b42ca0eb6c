export function resolveAppVersion(declared: string | undefined, fallback: string): string {
  return declared?.trim() || fallback.trim() || "0.0.0-dev";
}

/** `app.config.ts` declares the same version to the phone builds. */
export const APP_VERSION = resolveAppVersion(process.env.EXPO_PUBLIC_APP_VERSION, "0.1.13");
