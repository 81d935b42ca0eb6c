import { getClerkInstance, type useSSO } from "@clerk/expo";
import { makeRedirectUri } from "expo-auth-session";
import { BRAND } from "@/config/brand";
import { NetworkError } from "@/core/api/errors";
import type { ClerkKit } from "./clerkKit";
import { SSO_CALLBACK_PATH } from "./ssoCallback";

export type StartSso = ReturnType<typeof useSSO>["startSSOFlow"];

const STRATEGIES = {
  google: "oauth_google",
  github: "oauth_github",
  apple: "oauth_apple",
} as const;

/** What is read of the instance's settings; the kit has them, but doesn't type them. */
type WithSettings = {
  loaded: boolean;
  __internal_environment?: {
    userSettings?: { attributes?: { password?: { enabled?: boolean } } };
  } | null;
};

/** Where another account's page leads back to. */
export const ssoRedirectUrl = () =>
  makeRedirectUri({ scheme: BRAND.mobile.scheme, path: SSO_CALLBACK_PATH });

/** The real kit as sign-in asks for it. Its provider has made the one instance by then. */
export function createPhoneClerkKit(startSso: StartSso): ClerkKit {
  return {
    async load() {
      try {
        await getClerkInstance()?.__internal_reloadInitialResources();
      } catch (cause) {
        throw new NetworkError(undefined, { cause });
      }
    },
    client() {
      const clerk = getClerkInstance();
      return clerk?.loaded ? clerk.client : undefined;
    },
    passwordSignInEnabled() {
      const clerk: WithSettings | undefined = getClerkInstance();
      const attributes = clerk?.__internal_environment?.userSettings?.attributes;
      return clerk?.loaded === true && attributes?.password?.enabled === true;
    },
    hasSession: () => Boolean(getClerkInstance()?.session),
    token: async (force) =>
      (await getClerkInstance()?.session?.getToken({ skipCache: force })) ?? null,
    activate: async (sessionId) => getClerkInstance()?.setActive({ session: sessionId }),
    signOut: async () => getClerkInstance()?.signOut(),
    async startSso(provider) {
      const { createdSessionId, authSessionResult } = await startSso({
        strategy: STRATEGIES[provider],
        redirectUrl: ssoRedirectUrl(),
      });
      if (authSessionResult && authSessionResult.type !== "success") return { kind: "cancelled" };
      return createdSessionId
        ? { kind: "session", sessionId: createdSessionId }
        : { kind: "incomplete" };
    },
    onChange(listener) {
      const clerk = getClerkInstance();
      const stop = clerk?.addListener(listener);
      clerk?.on("status", listener, { notify: true });
      return () => {
        stop?.();
        clerk?.off("status", listener);
      };
    },
  };
}
