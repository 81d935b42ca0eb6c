import type { KvStorage } from "@/core/ports";
import { getLocale, languageOf } from "@/i18n/locale";
import { noteErrand } from "../remembered/browserErrand";
import { BrowserSignInFlow } from "./browserSignInFlow";
import { inAppBrowser } from "./inAppBrowser";
import type { MobileAuth } from "./mobileAuth";

/** The flow on a real browser. The page comes in the language in force when the button is pressed. */
export function createBrowserSignIn(auth: MobileAuth, storage: KvStorage): BrowserSignInFlow {
  const browser = inAppBrowser;
  const { resume } = browser;
  const flow = new BrowserSignInFlow({
    signIn: (authorizeBase) =>
      auth.signInWithBrowser({ authorizeBase, browser, lang: languageOf(getLocale()) }),
    ...(resume && { resume: () => auth.resumeSignIn({ ...browser, resume }) }),
    cancel: () => auth.cancelSignIn(),
  });
  noteErrand("signIn", storage, flow.store, ({ busy }) => busy !== null);
  // Somebody may have signed in elsewhere, as in another window of the browser.
  auth.onChange((signedIn) => {
    if (signedIn) flow.reset();
  });
  return flow;
}
