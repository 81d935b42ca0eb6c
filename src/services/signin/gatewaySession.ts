import type { LoginClient } from "@/config/brand";
import type { Runtime, WorkbenchToken } from "@/core/ports";
import { SharedWork } from "@/core/sharedWork";
import { type AuthBrowser, type AuthBrowserResult, waitBrowser } from "./authBrowser";
import {
  authorizeUrl,
  BROWSER_AUTH_TIMEOUT_MS,
  cutDeviceName,
  parseCallback,
} from "./browserAuthorization";
import { authorizeWithClerk, type ClerkTokenSource } from "./clerkAuthorization";
import {
  ExchangeRejected,
  GatewayError,
  SignedOut,
  Stale,
  UNAVAILABLE,
  UnavailableError,
  why,
} from "./gatewayErrors";
import { GatewayHttp } from "./gatewayHttp";
import { type GatewayTokenSet, gatewayTokenSet, workbenchTokenOf } from "./gatewayTokens";
import { CANCELLED, type LoginResult, loginFailure } from "./loginResult";
import { type CryptoSource, createPkce, randomBase64Url } from "./pkce";
import { RefreshToken, type RefreshTokenStore } from "./refreshToken";
import { SignInPages, type SignInPagesStore } from "./signInPages";

const REDEEM_TIMEOUT_MS = 30_000;
const ROTATE_TIMEOUT_MS = 15_000;
const EXCHANGE_TIMEOUT_MS = 10_000;
const REVOKE_TIMEOUT_MS = 10_000;
/** A token this close to its end counts as ended. */
const SERVICE_TOKEN_MARGIN_MS = 60_000;
const GATEWAY_TOKEN_MARGIN_MS = 30_000;
const SHORTEST_LIFE_S = 30;

/** How long a page may answer: also ten minutes after the longest attempt. */
const PAGE_KEPT_MS = 2 * BROWSER_AUTH_TIMEOUT_MS;

const BROWSER_FAILURES = { offline: "network", timeout: "timeout", error: "browser" } as const;

export type GatewaySessionPorts = {
  gatewayBase: string;
  client: LoginClient;
  deviceId: () => string;
  deviceName: string;
  store: RefreshTokenStore;
  pagesStore: SignInPagesStore;
  runtime: Pick<Runtime, "http" | "scheduler">;
  crypto: CryptoSource;
  /** Wall-clock milliseconds. */
  now: () => number;
  /**
   * Called for every finished sign-in, and when one ends that it was called for or that was
   * restored. The end is over once this has resolved.
   */
  onChange: (signedIn: boolean) => Promise<void>;
  /** Takes diagnostic lines. They hold no secrets. */
  log?: (line: string) => void;
};

export type BrowserSignInOptions = {
  /** The page to sign in on lies under it. */
  authorizeBase: string;
  browser: AuthBrowser;
  lang: "en" | "zh";
  timeoutMs?: number;
};

export type ResumableBrowser = AuthBrowser & Required<Pick<AuthBrowser, "resume">>;

/**
 * The sign-in at the account gateway, and the service's tokens that it yields. A long-lived refresh
 * token is traded for a gateway token and a new refresh token, and the gateway token for the
 * service's own. Of the three only the refresh token is ever stored.
 */
export class GatewaySession {
  readonly #ports: GatewaySessionPorts;
  readonly #http: GatewayHttp;
  readonly #refreshToken: RefreshToken;
  /** Listeners know of the sign-in: it is neither half finished nor over. */
  #announced = false;
  #gatewayToken: { token: string; expiresAt: number } | null = null;
  #serviceToken: WorkbenchToken | null = null;
  readonly #rotating = new SharedWork<string>();
  readonly #exchanging = new SharedWork<WorkbenchToken>();

  /** Rises whenever the tokens belong to another sign-in or to none. */
  #epoch = 0;
  /** Rises with each attempt to sign in and each cancellation. */
  #attempt = 0;
  #closeBrowser: (() => void) | null = null;
  readonly #pages: SignInPages;

  constructor(ports: GatewaySessionPorts) {
    this.#ports = ports;
    this.#http = new GatewayHttp(ports.gatewayBase, ports.runtime, ports.now);
    this.#refreshToken = new RefreshToken(ports.store, this.#log);
    this.#pages = new SignInPages(ports.pagesStore, ports.now);
  }

  readonly #log = (line: string) => this.#ports.log?.(`[auth] ${line}`);

  get signedIn(): boolean {
    return this.#announced;
  }

  /** The service's token at hand, expired or not. */
  get cached(): WorkbenchToken | null {
    return this.#serviceToken;
  }

  /** Restores the sign-in of the last run. */
  async restore(): Promise<boolean> {
    await this.#refreshToken.restore();
    this.#announced = this.#refreshToken.value !== null;
    return this.#announced;
  }

  async signInWithClerk(clerkToken: ClerkTokenSource): Promise<LoginResult> {
    this.#attempt += 1;
    const attempt = this.#attempt;
    const { client, crypto, deviceName } = this.#ports;
    const deviceId = this.#ports.deviceId();
    let tokens: GatewayTokenSet;
    try {
      const { verifier, challenge } = await createPkce(crypto);
      const request = {
        client_id: client.clientId,
        redirect_uri: client.redirectUri,
        code_challenge: challenge,
        code_challenge_method: "S256",
        device_id: deviceId,
        device_name: cutDeviceName(deviceName),
        platform: client.platform,
      };
      const code = await authorizeWithClerk(this.#http, clerkToken, request, this.#log);
      tokens = await this.#redeem(code, verifier, deviceId);
    } catch (error) {
      this.#log(`Clerk 会话换网关会话失败：${why(error)}`);
      return loginFailure(error);
    }
    return this.#finishLogin(attempt, tokens);
  }

  signInWithBrowser(options: BrowserSignInOptions): Promise<LoginResult> {
    const { authorizeBase, browser, lang, timeoutMs } = options;
    const { client, crypto, deviceId, deviceName, now } = this.#ports;
    const prepare = async () => {
      const { verifier, challenge } = await createPkce(crypto);
      const state = randomBase64Url(crypto);
      const request = { client, challenge, state, deviceId: deviceId(), deviceName, lang };
      const until = now() + PAGE_KEPT_MS;
      await this.#pages.add({ state, verifier, until }, browser.resume !== undefined);
      const page = authorizeUrl(authorizeBase, request);
      return () => browser.open(page, client.redirectUri);
    };
    return this.#throughBrowser(browser, prepare, timeoutMs);
  }

  /** Goes on with a sign-in during which the system has ended the app. */
  resumeSignIn(browser: ResumableBrowser): Promise<LoginResult> {
    return this.#throughBrowser(browser, async () => {
      await this.#pages.restore();
      if (this.#pages.open().length === 0) return undefined;
      return () => browser.resume(this.#ports.client.redirectUri);
    });
  }

  async #throughBrowser(
    browser: AuthBrowser,
    prepare: () => Promise<(() => Promise<AuthBrowserResult>) | undefined>,
    timeoutMs = BROWSER_AUTH_TIMEOUT_MS,
  ): Promise<LoginResult> {
    this.cancelLogin();
    const attempt = this.#attempt;
    const { client, runtime } = this.#ports;
    const { scheduler } = runtime;
    let tokens: GatewayTokenSet;
    try {
      const open = await prepare();
      if (attempt !== this.#attempt) return CANCELLED;
      // The page had answered, and the app was ended while its code was exchanged.
      if (!open) return { ok: false, reason: "callback", retryable: true };
      const opened = waitBrowser({ open, browser, timeoutMs, scheduler });
      this.#closeBrowser = opened.dismiss;
      const outcome = await opened.outcome;
      if (this.#closeBrowser === opened.dismiss) this.#closeBrowser = null;
      if (attempt !== this.#attempt || outcome.type === "closed") return CANCELLED;
      if (outcome.type !== "success") {
        if (outcome.type === "timeout") this.#log("浏览器授权超时");
        if (outcome.type === "error") this.#log(`无法打开浏览器：${why(outcome.error)}`);
        return { ok: false, reason: BROWSER_FAILURES[outcome.type], retryable: true };
      }
      const callback = parseCallback(outcome.url, client.redirectUri, this.#pages.open());
      void this.#pages.remove(callback.page);
      if (!callback.ok) {
        const { reason, error } = callback;
        this.#log(`浏览器授权回跳不可用：${[reason, error].filter(Boolean).join(" ")}`);
        const retryable = reason !== "denied";
        return { ok: false, reason, retryable, ...(error ? { code: error } : {}) };
      }
      tokens = await this.#redeem(callback.code, callback.page.verifier, this.#ports.deviceId());
    } catch (error) {
      this.#log(`浏览器授权换网关会话失败：${why(error)}`);
      return loginFailure(error);
    }
    return this.#finishLogin(attempt, tokens);
  }

  /** Cancels an attempt to sign in; tokens that it still obtains are revoked. */
  cancelLogin(): void {
    this.#attempt += 1;
    this.#closeBrowser?.();
    this.#closeBrowser = null;
  }

  /**
   * A token for the service, or null when nobody is signed in. `force` asks for another one than
   * the one at hand. Fails when the gateway can't be reached or used; the user stays signed in then.
   */
  async getToken(force = false): Promise<WorkbenchToken | null> {
    if (!this.#refreshToken.value) return null;
    await this.#refreshToken.retryUnsaved();
    try {
      return await this.#workbenchToken(this.#epoch, force);
    } catch (error) {
      if (error instanceof SignedOut || error instanceof Stale) return null;
      throw error;
    }
  }

  /** Tries again to store a refresh token that couldn't be. */
  async persistUnsaved(): Promise<void> {
    await this.#rotating.running?.catch(() => {});
    await this.#refreshToken.retryUnsaved();
  }

  async signOut(): Promise<void> {
    this.cancelLogin();
    await this.#giveUp();
  }

  /** Another window of the browser has ended the sign-in, and somebody may have signed in there since. */
  async leave(): Promise<void> {
    this.cancelLogin();
    await this.#drop(true);
  }

  async #redeem(code: string, verifier: string, deviceId: string): Promise<GatewayTokenSet> {
    const { client } = this.#ports;
    const body = {
      grant_type: "authorization_code",
      client_id: client.clientId,
      code,
      code_verifier: verifier,
      redirect_uri: client.redirectUri,
      device_id: deviceId,
    };
    return gatewayTokenSet(
      await this.#http.post("call/desktop/token", { body, timeoutMs: REDEEM_TIMEOUT_MS }),
    );
  }

  /** Only somebody whom the service admits is signed in, so the first token is part of it. */
  async #finishLogin(attempt: number, tokens: GatewayTokenSet): Promise<LoginResult> {
    if (attempt !== this.#attempt) {
      this.#revoke(tokens.refresh_token);
      return CANCELLED;
    }
    this.#revoke(this.#refreshToken.value);
    this.#resetSession();
    const epoch = this.#epoch;
    const stored = await this.#adopt(tokens);
    // Another sign-in, or a sign-out, came in between. It revoked this attempt's credential, and
    // the current state isn't ours to end.
    if (epoch !== this.#epoch) return CANCELLED;
    if (!stored) {
      await this.#giveUp();
      return { ok: false, reason: "storage", retryable: false };
    }
    let userId: string;
    try {
      userId = (await this.#workbenchToken(epoch, false)).user_id;
    } catch (error) {
      this.#log(`登录后换工作台令牌失败：${why(error)}`);
      if (epoch === this.#epoch) await this.#giveUp();
      return loginFailure(error);
    }
    if (attempt !== this.#attempt) {
      if (epoch === this.#epoch) await this.#giveUp();
      return CANCELLED;
    }
    this.#announced = true;
    void this.#pages.clear();
    // The browser's flow hears of this and cancels its attempt: nothing may look at the attempt from
    // here on.
    void this.#ports.onChange(true);
    return { ok: true, userId };
  }

  async #workbenchToken(epoch: number, force: boolean): Promise<WorkbenchToken> {
    if (force) this.#serviceToken = null;
    const held = this.#serviceToken;
    if (held && held.expires_at - SERVICE_TOKEN_MARGIN_MS > this.#ports.now()) return held;
    return this.#exchanging.join(() => this.#exchange(epoch));
  }

  async #exchange(epoch: number): Promise<WorkbenchToken> {
    for (let renewed = false; ; renewed = true) {
      const bearer = await this.#gatewayAccess(epoch);
      try {
        const reply = await this.#http.post("call/usr/workbench/token", {
          body: { audience: "workbench" },
          bearer,
          timeoutMs: EXCHANGE_TIMEOUT_MS,
        });
        this.#check(epoch);
        this.#serviceToken = workbenchTokenOf(reply, this.#ports.now());
        return this.#serviceToken;
      } catch (error) {
        this.#check(epoch);
        if (!(error instanceof GatewayError)) throw error;
        if (error.status === 400 || error.status === 403) {
          this.#log(`换工作台令牌被拒：${why(error)}，按登出处理`);
          await this.#giveUp();
          throw new ExchangeRejected(error.status);
        }
        if (error.status !== 401) throw error;
        if (renewed) {
          // Fresh from the gateway and still refused: the sign-in was ended elsewhere.
          this.#log("刷新后的网关令牌仍被拒，按会话已吊销登出");
          await this.#drop();
          throw new SignedOut();
        }
        this.#gatewayToken = null;
      }
    }
  }

  async #gatewayAccess(epoch: number): Promise<string> {
    this.#check(epoch);
    const held = this.#gatewayToken;
    if (held && held.expiresAt - GATEWAY_TOKEN_MARGIN_MS > this.#ports.now()) return held.token;
    const token = await this.#rotating.join(() =>
      this.#ports.store.alone(() => this.#rotate(epoch)),
    );
    this.#check(epoch);
    return token;
  }

  async #rotate(epoch: number): Promise<string> {
    const { client, deviceId } = this.#ports;
    await this.#refreshToken.catchUp();
    this.#check(epoch);
    const refreshToken = this.#refreshToken.value;
    if (!refreshToken) throw new SignedOut();
    // The gateway takes each refresh token once. If the store refused the new one, the next start
    // would find only a spent token, so writing is tried first.
    if (!(await this.#refreshToken.save())) {
      this.#log("轮换前探针写钥匙串失败，本次不轮换");
      throw new UnavailableError(UNAVAILABLE.store);
    }
    this.#check(epoch);
    const body = {
      grant_type: "refresh_token",
      client_id: client.clientId,
      refresh_token: refreshToken,
      device_id: deviceId(),
    };
    let tokens: GatewayTokenSet;
    try {
      tokens = gatewayTokenSet(
        await this.#http.post("call/desktop/token", { body, timeoutMs: ROTATE_TIMEOUT_MS }),
      );
    } catch (error) {
      this.#check(epoch);
      if (!(error instanceof GatewayError) || ![400, 401, 403].includes(error.status)) throw error;
      this.#log(`刷新登录被拒：${why(error)}，按登出处理`);
      await this.#drop();
      throw new SignedOut();
    }
    if (epoch !== this.#epoch) {
      this.#revoke(tokens.refresh_token);
      throw new Stale();
    }
    await this.#adopt(tokens);
    return tokens.access_token;
  }

  /** True when the refresh token has reached the store; it is used either way. */
  #adopt({ access_token, refresh_token, expires_in }: GatewayTokenSet): Promise<boolean> {
    const life = Math.max(expires_in, SHORTEST_LIFE_S) * 1000;
    this.#gatewayToken = { token: access_token, expiresAt: this.#ports.now() + life };
    return this.#refreshToken.replace(refresh_token);
  }

  /** Ends the sign-in here and tells the gateway. */
  async #giveUp(): Promise<void> {
    const refreshToken = this.#refreshToken.value;
    await this.#drop();
    this.#revoke(refreshToken);
  }

  /** Ends the sign-in here. */
  async #drop(ownOnly = false): Promise<void> {
    const wasAnnounced = this.#announced;
    this.#announced = false;
    this.#resetSession();
    await this.#refreshToken.drop(ownOnly);
    if (wasAnnounced) await this.#ports.onChange(false);
  }

  #resetSession(): void {
    this.#epoch += 1;
    this.#gatewayToken = null;
    this.#serviceToken = null;
    this.#rotating.forget();
    this.#exchanging.forget();
  }

  #revoke(refreshToken: string | null): void {
    if (!refreshToken) return;
    const body = { token: refreshToken, client_id: this.#ports.client.clientId };
    this.#http.post("call/desktop/revoke", { body, timeoutMs: REVOKE_TIMEOUT_MS }).catch(() => {});
  }

  #check(epoch: number): void {
    if (epoch !== this.#epoch) throw new Stale();
  }
}
