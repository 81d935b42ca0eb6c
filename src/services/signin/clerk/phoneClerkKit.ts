import { getClerkInstance, type useSSO } from "@clerk/expo";
import { makeRedirectUri } from "expo-auth-session";
import { Platform } from "react-native";
import { BRAND } from "@/config/brand";
import { NetworkError } from "@/core/api/errors";
import { SharedWork } from "@/core/sharedWork";
import { nextLink } from "../../platform/device/linkSource";
import type { ClerkKit, SsoOutcome } from "./clerkKit";
import { SSO_CALLBACK_PATH } from "./ssoCallback";

export type StartSso = ReturnType<typeof useSSO>["startSSOFlow"];
type SsoResult = Awaited<ReturnType<StartSso>>;

const WAYS = {
  // Without the question Google lets in whoever was the last, also for somebody who has signed out.
  google: { strategy: "oauth_google", oidcPrompt: "select_account" },
  github: { strategy: "oauth_github" },
  apple: { strategy: "oauth_apple" },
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

const sessionId = () => getClerkInstance()?.client?.signedInSessions[0]?.id;

async function outcomeOf({ signIn, signUp }: SsoResult): Promise<SsoOutcome> {
  // Android may have shown the page of an earlier attempt. Then neither of these tells of its session.
  const made = () => signUp?.createdSessionId ?? signIn?.createdSessionId ?? sessionId();
  // The login screen says that whoever continues agrees to the terms.
  if (!made() && signUp?.missingFields.join() === "legal_accepted") {
    await signUp.update({ legalAccepted: true });
  }
  const id = made();
  return id ? { kind: "session", sessionId: id } : { kind: "incomplete" };
}

/** The steps that `useSSO` takes when its browser returns with a link. */
async function finishSso(result: SsoResult, link: string): Promise<SsoOutcome> {
  const { signIn, signUp } = result;
  const rotatingTokenNonce = new URL(link).searchParams.get("rotating_token_nonce") ?? "";
  await signIn?.reload({ rotatingTokenNonce });
  if (signIn?.firstFactorVerification.status === "transferable") {
    await signUp?.create({ transfer: true });
  }
  return outcomeOf(result);
}

/** Of the process: Android may open another window meanwhile, with a kit of its own. */
let stopWaiting = () => {};
/** A second one could reach Clerk late, and end the session that comes next. */
const signingOut = new SharedWork<void>();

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
    sessionId,
    token: async (force) =>
      (await getClerkInstance()?.session?.getToken({ skipCache: force })) ?? null,
    async activate(sessionId) {
      stopWaiting();
      await getClerkInstance()?.setActive({ session: sessionId });
    },
    signOut: () => signingOut.join(async () => getClerkInstance()?.signOut()),
    async startSso(provider) {
      stopWaiting();
      const redirectUrl = ssoRedirectUrl();
      // From before the browser opens: its link may come together with a new window of the app.
      const back = nextLink(redirectUrl);
      stopWaiting = back.stop;
      const result = await startSso({ ...WAYS[provider], redirectUrl });
      const { authSessionResult } = result;
      if (!authSessionResult || authSessionResult.type === "success") {
        back.stop();
        return outcomeOf(result);
      }
      if (Platform.OS !== "android") return { kind: "cancelled" };
      return {
        kind: "cancelled",
        later: back.url.then((link) => () => finishSso(result, link)),
      };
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
