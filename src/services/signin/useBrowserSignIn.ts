import { useEffect, useState } from "react";
import { useStore } from "zustand";
import { noteErrand } from "../remembered/browserErrand";
import { useServices } from "../useServices";
import { createBrowserSignIn } from "./browserSignIn";
import {
  BROWSER_CONTINUE_KEY,
  type BrowserSignInFlow,
  type BrowserSignInState,
} from "./browserSignInFlow";
import { warmUpBrowser } from "./inAppBrowser";
import type { MobileAuth } from "./mobileAuth";

export type BrowserSignInHandle = BrowserSignInState &
  Pick<BrowserSignInFlow, "signIn" | "cancel" | "clearError" | "reset"> & {
    retry: BrowserSignInFlow["signIn"];
    /** Title of the idle button. */
    continueKey: string;
  };

/** Signing in on the gateway's page, while the login screen is mounted. Unmounting cancels it. */
export function useBrowserSignIn(auth: MobileAuth, authorizeBase: string): BrowserSignInHandle {
  const [flow] = useState(() => createBrowserSignIn(auth, authorizeBase));
  const state = useStore(flow.store);
  const { storage } = useServices().platform;
  useEffect(
    () => noteErrand("signIn", storage, flow.store, ({ busy }) => busy !== null),
    [flow, storage],
  );
  useEffect(() => {
    const coolDown = warmUpBrowser();
    return () => {
      flow.reset();
      coolDown();
    };
  }, [flow]);
  const { signIn, cancel, clearError, reset } = flow;
  return {
    ...state,
    continueKey: BROWSER_CONTINUE_KEY,
    signIn,
    retry: signIn,
    cancel,
    clearError,
    reset,
  };
}
