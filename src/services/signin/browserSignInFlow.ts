import { createStore } from "zustand/vanilla";
import { BRAND } from "@/config/brand";
import { brandText } from "@/config/brandText";
import { textKey } from "@/i18n/textKey";
import { failureLine, type LoginResult } from "./loginResult";
import { mapBrowserFailure, type SignInError } from "./signInError";

export const BROWSER_CONTINUE_KEY = textKey("Continue with {brand}");

/** The same in English, with a brand's name in it. */
export const browserContinueText = (brand = BRAND) => brandText(BROWSER_CONTINUE_KEY, brand, "en");

export type BrowserSignInState = {
  busy: null | "browser";
  error: SignInError | null;
  /** Trying again may help. */
  retryable: boolean;
};

type BrowserSignInPorts = {
  /** The page to sign in on lies under the address. */
  signIn(authorizeBase: string): Promise<LoginResult>;
  /** Goes on with the sign-in during which the system has ended the app, where a browser outlives that. */
  resume?(): Promise<LoginResult>;
  /** Ends the sign-in under way. */
  cancel(): void;
  /** Takes diagnostic lines. */
  log?: (line: string) => void;
};

const IDLE: BrowserSignInState = { busy: null, error: null, retryable: false };

/**
 * The one button that signs in on the gateway's page: busy, failed or ready to be pressed. There is one
 * for the process, since Android may end the app's window while its user is in the browser.
 */
export class BrowserSignInFlow {
  readonly store = createStore<BrowserSignInState>()(() => IDLE);
  /** A sign-in that was cancelled may still answer. */
  #attempt = 0;

  constructor(private readonly ports: BrowserSignInPorts) {}

  /** True when the user is signed in. Never rejects. */
  readonly signIn = (authorizeBase: string): Promise<boolean> =>
    this.#run(() => this.ports.signIn(authorizeBase));

  /** False where nothing is left to go on with. */
  readonly resume = (): boolean => {
    const { resume } = this.ports;
    if (resume) void this.#run(resume);
    return resume !== undefined;
  };

  async #run(work: () => Promise<LoginResult>): Promise<boolean> {
    if (this.store.getState().busy) return false;
    this.#attempt += 1;
    const attempt = this.#attempt;
    this.store.setState({ busy: "browser", error: null, retryable: false });
    const result = await work().catch(
      (): LoginResult => ({ ok: false, reason: "unavailable", retryable: true }),
    );
    if (attempt !== this.#attempt) return result.ok;
    if (result.ok) {
      this.store.setState(IDLE);
      return true;
    }
    this.ports.log?.(`[auth] 浏览器授权失败：${failureLine(result)}`);
    const { retryable } = result;
    this.store.setState({ busy: null, error: mapBrowserFailure(result), retryable });
    return false;
  }

  readonly cancel = (): void => {
    if (!this.store.getState().busy) return;
    this.#attempt += 1;
    this.ports.cancel();
    this.store.setState(IDLE);
  };

  readonly clearError = (): void => {
    if (this.store.getState().error) this.store.setState({ error: null, retryable: false });
  };

  readonly reset = (): void => {
    this.cancel();
    this.store.setState(IDLE);
  };
}
