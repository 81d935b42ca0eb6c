import type { LoginClient } from "@/config/brand";
import type { WorkbenchToken } from "@/core/ports";
import { SharedWork } from "@/core/sharedWork";
import {
  ExchangeRejected,
  GatewayError,
  SignedOut,
  Stale,
  UNAVAILABLE,
  UnavailableError,
  why,
} from "./gatewayErrors";
import type { GatewayHttp } from "./gatewayHttp";
import { type GatewayTokenSet, gatewayTokenSet, workbenchTokenOf } from "./gatewayTokens";
import { CANCELLED, type LoginResult, loginFailure } from "./loginResult";
import { RefreshToken, type RefreshTokenStore } from "./refreshToken";

/** A token this close to its end counts as ended. */
const SERVICE_TOKEN_MARGIN_MS = 60_000;
const GATEWAY_TOKEN_MARGIN_MS = 30_000;
const SHORTEST_LIFE_S = 30;
const REVOKE_TIMEOUT_MS = 10_000;

/** What talking to the account gateway takes. */
export type GatewayPorts = {
  http: GatewayHttp;
  client: LoginClient;
  deviceId: () => string;
  /** Wall-clock milliseconds. */
  now: () => number;
  /** Takes diagnostic lines. They hold no secrets. */
  log: (line: string) => void;
};

type SessionPorts = GatewayPorts & {
  store: RefreshTokenStore;
  /**
   * Called for every finished sign-in, and when one ends that it was called for or that was
   * restored. The end is over once this has resolved.
   */
  onChange: (signedIn: boolean) => Promise<void>;
};

/**
 * The sign-in at the account gateway, and the service's tokens that it yields. A long-lived refresh
 * token is traded for a gateway token and a new refresh token, and the gateway token for the
 * service's own. Of the three only the refresh token is ever stored.
 */
export class GatewaySession {
  readonly #refreshToken: RefreshToken;
  /** Listeners know of the sign-in: it is neither half finished nor over. */
  #announced = false;
  #gatewayToken: { token: string; expiresAt: number } | null = null;
  #serviceToken: WorkbenchToken | null = null;
  readonly #rotating = new SharedWork<string>();
  readonly #exchanging = new SharedWork<WorkbenchToken>();

  /** Rises whenever the tokens belong to another sign-in or to none. */
  #epoch = 0;

  constructor(private readonly ports: SessionPorts) {
    this.#refreshToken = new RefreshToken(ports.store, ports.log);
  }

  get signedIn(): boolean {
    return this.#announced;
  }

  /** The service's token at hand, expired or not. */
  get cached(): WorkbenchToken | null {
    return this.#serviceToken;
  }

  /**
   * Takes over the stored sign-in: that of the last run, or of whoever has signed in in another window
   * of the browser. One that was in force here ends first.
   */
  async restore(): Promise<boolean> {
    // Its end must not delete what is to be restored.
    this.#refreshToken.forget();
    await this.#end();
    await this.#refreshToken.restore();
    this.#announced = this.#refreshToken.value !== null;
    return this.#announced;
  }

  /**
   * Begins with the tokens that an attempt to sign in has brought, if that is still wanted. Only
   * somebody whom the service admits is signed in, so the first token of the service is part of it.
   */
  async begin(tokens: GatewayTokenSet, isWanted: () => boolean): Promise<LoginResult> {
    if (!isWanted()) {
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
      await this.signOut();
      return { ok: false, reason: "storage", retryable: false };
    }
    let userId: string;
    try {
      userId = (await this.#workbenchToken(epoch, false)).user_id;
    } catch (error) {
      this.ports.log(`登录后换工作台令牌失败：${why(error)}`);
      if (epoch === this.#epoch) await this.signOut();
      return loginFailure(error);
    }
    if (!isWanted()) {
      if (epoch === this.#epoch) await this.signOut();
      return CANCELLED;
    }
    this.#announced = true;
    // The browser's flow hears of this and cancels its attempt: nothing may ask from here on whether
    // that is wanted.
    void this.ports.onChange(true);
    return { ok: true, userId };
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

  /** Ends the sign-in in all windows of the browser, and tells the gateway. */
  async signOut(): Promise<void> {
    const refreshToken = this.#refreshToken.value;
    await this.#end(true);
    this.#revoke(refreshToken);
  }

  /** Another window of the browser has ended the sign-in, and somebody may be signing in there. */
  leave(): Promise<void> {
    return this.#end();
  }

  async #workbenchToken(epoch: number, force: boolean): Promise<WorkbenchToken> {
    if (force) this.#serviceToken = null;
    const held = this.#serviceToken;
    if (held && held.expires_at - SERVICE_TOKEN_MARGIN_MS > this.ports.now()) return held;
    return this.#exchanging.join(() => this.#exchange(epoch));
  }

  async #exchange(epoch: number): Promise<WorkbenchToken> {
    for (let renewed = false; ; renewed = true) {
      const bearer = await this.#gatewayAccess(epoch);
      try {
        const reply = await this.ports.http.postRepeatable("call/usr/workbench/token", {
          body: { audience: "workbench" },
          bearer,
        });
        this.#check(epoch);
        this.#serviceToken = workbenchTokenOf(reply, this.ports.now());
        return this.#serviceToken;
      } catch (error) {
        this.#check(epoch);
        if (!(error instanceof GatewayError)) throw error;
        if (error.status === 400 || error.status === 403) {
          this.ports.log(`换工作台令牌被拒：${why(error)}，按登出处理`);
          await this.signOut();
          throw new ExchangeRejected(error.status);
        }
        if (error.status !== 401) throw error;
        if (renewed) {
          // Fresh from the gateway and still refused: the sign-in was ended elsewhere.
          this.ports.log("刷新后的网关令牌仍被拒，按会话已吊销登出");
          await this.#end();
          throw new SignedOut();
        }
        this.#gatewayToken = null;
      }
    }
  }

  async #gatewayAccess(epoch: number): Promise<string> {
    this.#check(epoch);
    const held = this.#gatewayToken;
    if (held && held.expiresAt - GATEWAY_TOKEN_MARGIN_MS > this.ports.now()) return held.token;
    const token = await this.#rotating.join(() =>
      this.ports.store.alone(() => this.#rotate(epoch)),
    );
    this.#check(epoch);
    return token;
  }

  async #rotate(epoch: number): Promise<string> {
    await this.#refreshToken.catchUp();
    this.#check(epoch);
    const refreshToken = this.#refreshToken.value;
    if (!refreshToken) throw new SignedOut();
    // The gateway takes each refresh token once. If the store refused the new one, the next start
    // would find only a spent token, so writing is tried first.
    if (!(await this.#refreshToken.save())) {
      this.ports.log("轮换前探针写钥匙串失败，本次不轮换");
      throw new UnavailableError(UNAVAILABLE.store);
    }
    this.#check(epoch);
    let tokens: GatewayTokenSet;
    try {
      tokens = await this.#renew(refreshToken);
    } catch (error) {
      this.#check(epoch);
      if (!(error instanceof GatewayError) || ![400, 401, 403].includes(error.status)) throw error;
      this.ports.log(`刷新登录被拒：${why(error)}，按登出处理`);
      await this.#end();
      throw new SignedOut();
    }
    await this.#refreshToken.catchUp();
    if (epoch !== this.#epoch) {
      this.#revoke(tokens.refresh_token);
      throw new Stale();
    }
    // Somebody has signed in in another window meanwhile.
    if (this.#refreshToken.value !== refreshToken) throw new Stale();
    await this.#adopt(tokens);
    return tokens.access_token;
  }

  async #renew(refreshToken: string): Promise<GatewayTokenSet> {
    const { client, deviceId, http } = this.ports;
    const body = {
      grant_type: "refresh_token",
      client_id: client.clientId,
      refresh_token: refreshToken,
      device_id: deviceId(),
    };
    return gatewayTokenSet(await http.postRepeatable("call/desktop/token", { body }));
  }

  /** True when the refresh token has reached the store; it is used either way. */
  #adopt({ access_token, refresh_token, expires_in }: GatewayTokenSet): Promise<boolean> {
    const life = Math.max(expires_in, SHORTEST_LIFE_S) * 1000;
    this.#gatewayToken = { token: access_token, expiresAt: this.ports.now() + life };
    return this.#refreshToken.replace(refresh_token);
  }

  /** Ends the sign-in in this window of the browser, or `everywhere`. */
  async #end(everywhere = false): Promise<void> {
    const wasAnnounced = this.#announced;
    this.#announced = false;
    this.#resetSession();
    await this.#refreshToken.delete(everywhere);
    if (wasAnnounced) await this.ports.onChange(false);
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
    const { client, http } = this.ports;
    const body = { token: refreshToken, client_id: client.clientId };
    http.post("call/desktop/revoke", { body, timeoutMs: REVOKE_TIMEOUT_MS }).catch(() => {});
  }

  #check(epoch: number): void {
    if (epoch !== this.#epoch) throw new Stale();
  }
}
