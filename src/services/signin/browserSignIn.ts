import { getLocale, languageOf } from "@/i18n/locale";
import { BrowserSignInFlow } from "./browserSignInFlow";
import { inAppBrowser } from "./inAppBrowser";
import type { MobileAuth } from "./mobileAuth";

/** The flow on a real browser. The page comes in the language in force when the button is pressed. */
export function createBrowserSignIn(auth: MobileAuth, authorizeBase: string): BrowserSignInFlow {
  return new BrowserSignInFlow({
    signIn: () =>
      auth.signInWithBrowser({
        authorizeBase,
        browser: inAppBrowser,
        lang: languageOf(getLocale()),
      }),
    cancel: () => auth.cancelSignIn(),
  });
}
