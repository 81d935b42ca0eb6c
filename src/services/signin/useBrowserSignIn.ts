import { useEffect } from "react";
import { useStore } from "zustand";
import { useServices } from "../useServices";
import {
  BROWSER_CONTINUE_KEY,
  type BrowserSignInFlow,
  type BrowserSignInState,
} from "./browserSignInFlow";
import { warmUpBrowser } from "./inAppBrowser";

export type BrowserSignInHandle = BrowserSignInState &
  Pick<BrowserSignInFlow, "cancel" | "clearError" | "reset"> & {
    signIn(): Promise<boolean>;
    retry(): Promise<boolean>;
    /** Title of the idle button. */
    continueKey: string;
  };

/** Signing in on the gateway's page, for the login screen. */
export function useBrowserSignIn(authorizeBase: string): BrowserSignInHandle {
  const { browserSignIn } = useServices().platform;
  const state = useStore(browserSignIn.store);
  useEffect(() => warmUpBrowser(), []);
  const { cancel, clearError, reset } = browserSignIn;
  const signIn = () => browserSignIn.signIn(authorizeBase);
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
