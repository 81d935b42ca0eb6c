import { useContext, useEffect, useState } from "react";
import { useStore } from "zustand";
import { noteErrand } from "../../remembered/browserErrand";
import { useServices } from "../../useServices";
import { warmUpBrowser } from "../inAppBrowser";
import type { MobileAuth } from "../mobileAuth";
import { ClerkContext } from "./ClerkContext";
import { SignInFlow, type SignInState } from "./signInFlow";

export type ClerkSignInHandle = SignInState &
  Pick<
    SignInFlow,
    | "setMode"
    | "toggleMode"
    | "setCredential"
    | "sendEmailCode"
    | "verifyEmailCode"
    | "resendEmailCode"
    | "signInWithPassword"
    | "signInWithProvider"
    | "retry"
    | "changeEmail"
    | "clearError"
    | "reset"
  > & {
    /** The kit has loaded; until then nothing can start. */
    ready: boolean;
    /** The kit has given up loading, until `load` brings what it lacks. */
    failed: boolean;
    load(): Promise<void>;
    /** Whether Sign in with Apple is offered. No build offers it yet. */
    apple: boolean;
  };

const isWithProvider = ({ busy }: SignInState) =>
  busy === "google" || busy === "github" || busy === "apple";

/**
 * Signing in through Clerk, while the login screen is mounted. An operation that is under way at
 * unmount runs to its end.
 */
export function useClerkSignIn(auth: MobileAuth): ClerkSignInHandle {
  const clerk = useContext(ClerkContext);
  if (!clerk) throw new Error("useClerkSignIn needs a site that signs in through Clerk");
  const { kit, loaded, failed } = clerk;
  const [flow] = useState(
    () => new SignInFlow({ kit, exchange: (token) => auth.signInWithClerk(token) }),
  );
  const state = useStore(flow.store);
  const { storage } = useServices().platform;
  useEffect(() => flow.watchClerk(), [flow]);
  useEffect(() => noteErrand("clerkSignIn", storage, flow.store, isWithProvider), [flow, storage]);
  useEffect(() => warmUpBrowser(), []);
  return {
    ...state,
    ready: loaded,
    failed,
    load: kit.load,
    apple: false,
    setMode: flow.setMode,
    toggleMode: flow.toggleMode,
    setCredential: flow.setCredential,
    sendEmailCode: flow.sendEmailCode,
    verifyEmailCode: flow.verifyEmailCode,
    resendEmailCode: flow.resendEmailCode,
    signInWithPassword: flow.signInWithPassword,
    signInWithProvider: flow.signInWithProvider,
    retry: flow.retry,
    changeEmail: flow.changeEmail,
    clearError: flow.clearError,
    reset: flow.reset,
  };
}
