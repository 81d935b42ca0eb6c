import type { Scheduler } from "@/core/ports";
import { type AuthBrowser, type AuthBrowserResult, waitBrowser } from "./authBrowser";
import {
  authorizeUrl,
  BROWSER_AUTH_TIMEOUT_MS,
  cutDeviceName,
  parseCallback,
} from "./browserAuthorization";
import { authorizeWithClerk, type ClerkTokenSource } from "./clerkAuthorization";
import { why } from "./gatewayErrors";
import type { GatewayPorts, GatewaySession } from "./gatewaySession";
import { type GatewayTokenSet, gatewayTokenSet } from "./gatewayTokens";
import { CANCELLED, type LoginFailure, type LoginResult, loginFailure } from "./loginResult";
import { type CryptoSource, createPkce, randomBase64Url } from "./pkce";
import { SignInPages, type SignInPagesStore } from "./signInPages";

/** How long a page may answer: also ten minutes after the longest attempt. */
const PAGE_KEPT_MS = 2 * BROWSER_AUTH_TIMEOUT_MS;

const BROWSER_FAILURES = { offline: "network", timeout: "timeout", error: "browser" } as const;

type SignInPorts = GatewayPorts & {
  /** Begins with the tokens that an attempt has brought. */
  session: Pick<GatewaySession, "begin">;
  deviceName: string;
  pagesStore: SignInPagesStore;
  scheduler: Scheduler;
  crypto: CryptoSource;
};

export type BrowserSignInOptions = {
  /** The page to sign in on lies under it. */
  authorizeBase: string;
  browser: AuthBrowser;
  lang: "en" | "zh";
};

export type ResumableBrowser = AuthBrowser & Required<Pick<AuthBrowser, "resume">>;

/**
 * Attempts to sign in at the account gateway, of which only the latest counts. A page in a browser or a
 * Clerk session yields a code, which the gateway trades for tokens.
 */
export class SignInAttempts {
  /** Rises with each attempt and each cancellation. */
  #latest = 0;
  #closeBrowser: (() => void) | null = null;
  readonly #pages: SignInPages;

  constructor(private readonly ports: SignInPorts) {
    this.#pages = new SignInPages(ports.pagesStore, ports.now);
  }

  withClerk(clerkToken: ClerkTokenSource): Promise<LoginResult> {
    return this.#run("Clerk 会话", async () => {
      const { http, client, crypto, deviceId, deviceName, log } = this.ports;
      const { verifier, challenge } = await createPkce(crypto);
      const request = {
        client_id: client.clientId,
        redirect_uri: client.redirectUri,
        code_challenge: challenge,
        code_challenge_method: "S256",
        device_id: deviceId(),
        device_name: cutDeviceName(deviceName),
        platform: client.platform,
      };
      return this.#redeem(await authorizeWithClerk(http, clerkToken, request, log), verifier);
    });
  }

  withBrowser({ authorizeBase, browser, lang }: BrowserSignInOptions): Promise<LoginResult> {
    return this.#throughBrowser(browser, async () => {
      const { client, crypto, deviceId, deviceName, now } = this.ports;
      const { verifier, challenge } = await createPkce(crypto);
      const state = randomBase64Url(crypto);
      const until = now() + PAGE_KEPT_MS;
      await this.#pages.add({ state, verifier, until }, browser.resume !== undefined);
      const request = { client, challenge, state, deviceId: deviceId(), deviceName, lang };
      return () => browser.open(authorizeUrl(authorizeBase, request), client.redirectUri);
    });
  }

  /** Goes on with an attempt during which the system has ended the app. */
  resume(browser: ResumableBrowser): Promise<LoginResult> {
    return this.#throughBrowser(browser, async () => {
      await this.#pages.restore();
      if (this.#pages.open().length === 0) return undefined;
      return () => browser.resume(this.ports.client.redirectUri);
    });
  }

  /** Tokens that the attempt still obtains are revoked. */
  cancel(): void {
    this.#latest += 1;
    this.#closeBrowser?.();
    this.#closeBrowser = null;
  }

  #throughBrowser(
    browser: AuthBrowser,
    prepare: () => Promise<(() => Promise<AuthBrowserResult>) | undefined>,
  ): Promise<LoginResult> {
    this.cancel();
    return this.#run("浏览器授权", async (isLatest) => {
      const { client, log, scheduler } = this.ports;
      const open = await prepare();
      if (!isLatest()) return CANCELLED;
      // The page had answered, and the app was ended while its code was exchanged.
      if (!open) return { ok: false, reason: "callback", retryable: true };
      const opened = waitBrowser({ open, browser, timeoutMs: BROWSER_AUTH_TIMEOUT_MS, scheduler });
      this.#closeBrowser = opened.dismiss;
      const outcome = await opened.outcome;
      if (this.#closeBrowser === opened.dismiss) this.#closeBrowser = null;
      if (!isLatest() || outcome.type === "closed") return CANCELLED;
      if (outcome.type !== "success") {
        if (outcome.type === "timeout") log("浏览器授权超时");
        if (outcome.type === "error") log(`无法打开浏览器：${why(outcome.error)}`);
        return { ok: false, reason: BROWSER_FAILURES[outcome.type], retryable: true };
      }
      const callback = parseCallback(outcome.url, client.redirectUri, this.#pages.open());
      void this.#pages.remove(callback.page);
      if (callback.ok) return this.#redeem(callback.code, callback.page.verifier);
      const { reason, error } = callback;
      log(`浏览器授权回跳不可用：${[reason, error].filter(Boolean).join(" ")}`);
      return { ok: false, reason, retryable: reason !== "denied", ...(error && { code: error }) };
    });
  }

  /** `obtain` gives the tokens, or says why there are none. */
  async #run(
    way: string,
    obtain: (isLatest: () => boolean) => Promise<GatewayTokenSet | LoginFailure>,
  ): Promise<LoginResult> {
    this.#latest += 1;
    const attempt = this.#latest;
    const isLatest = () => attempt === this.#latest;
    let obtained: GatewayTokenSet | LoginFailure;
    try {
      obtained = await obtain(isLatest);
    } catch (error) {
      this.ports.log(`${way}换网关会话失败：${why(error)}`);
      return loginFailure(error);
    }
    if ("reason" in obtained) return obtained;
    const result = await this.ports.session.begin(obtained, isLatest);
    if (result.ok) void this.#pages.clear();
    return result;
  }

  async #redeem(code: string, verifier: string): Promise<GatewayTokenSet> {
    const { http, client, deviceId } = this.ports;
    const body = {
      grant_type: "authorization_code",
      client_id: client.clientId,
      code,
      code_verifier: verifier,
      redirect_uri: client.redirectUri,
      device_id: deviceId(),
    };
    return gatewayTokenSet(await http.post("call/desktop/token", { body }));
  }
}
