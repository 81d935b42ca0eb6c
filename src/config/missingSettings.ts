import { buildSettings } from "./buildSettings";
import type { LoginRoute } from "./login";
import type { ActiveSite } from "./sites";

/** Names the build settings without which nobody could sign in on the site. */
export function missingSettings({ env, site }: ActiveSite, login: LoginRoute): string[] {
  // It plays all the parts itself.
  if (buildSettings.localService) return [];
  const place = env === "test" ? "TEST" : site.id.toUpperCase();
  const needed: [string, string][] = [[`EXPO_PUBLIC_${place}_GATEWAY`, site.gatewayBase]];
  if (login.method === "browser") {
    needed.push([`EXPO_PUBLIC_${place}_CONSOLE`, login.authorizeBase]);
  } else {
    const key = env === "test" ? "EXPO_PUBLIC_TEST_CLERK_KEY" : "EXPO_PUBLIC_CLERK_KEY";
    needed.push([key, site.clerkPublishableKey]);
  }
  return needed.filter(([, value]) => !value).map(([name]) => name);
}
