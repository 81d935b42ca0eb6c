import { createHash } from "node:crypto";
import type { ServiceClock } from "../clock";
import { optionalText, type Params } from "../params";
import type { Accounts } from "./accounts";
import { loginClients } from "./loginClients";
import { type ServiceTokens, secret } from "./tokens";

const CODE_MS = 60_000;
/** How long a spent refresh token still works: a page that was reloaded meanwhile never got the next one. */
const LOST_REPLY_MS = 30_000;

/** A refusal as the gateway words it: `{"error": …}`. */
export class GatewayRefusal extends Error {
  constructor(
    readonly status: number,
    readonly error: string,
  ) {
    super(error);
    this.name = "GatewayRefusal";
  }
}

type Authorization = {
  userId: string;
  clientId: string;
  redirectUri: string;
  challenge: string;
  deviceId: string;
  expiresAt: number;
};

type SignIn = { userId: string; clientId: string; deviceId: string };

/** What a refresh token stands for. Until it is spent it has no end. */
type Refreshing = { signIn: SignIn; until: number };

export type TokenSet = { access_token: string; refresh_token: string; expires_in: number };

const invalid = () => new GatewayRefusal(400, "invalid_request");
const refused = () => new GatewayRefusal(400, "invalid_grant");

/** The account gateway: signs people in for an app and keeps them signed in on a device. */
export class Gateway {
  /** Lifetimes of new tokens, in seconds. */
  readonly lifetimes = { gateway: 3600, service: 900 };
  /** Refresh tokens that an app gave back, in order. */
  readonly revoked: string[] = [];
  private readonly codes = new Map<string, Authorization>();
  private readonly signIns = new Map<string, Refreshing>();
  private readonly access = new Map<string, { signIn: SignIn; expiresAt: number }>();

  constructor(
    private readonly clock: ServiceClock,
    private readonly accounts: Accounts,
    private readonly tokens: ServiceTokens,
  ) {}

  /** What is wrong with a request to sign in, or nothing. An unsound address must never be returned to. */
  faultOf(request: Params): "client" | "request" | undefined {
    const client = loginClients.get(optionalText(request, "client_id") ?? "");
    if (!client?.returnsTo(optionalText(request, "redirect_uri") ?? "")) return "client";
    const sound =
      request.platform === client.platform &&
      request.code_challenge_method === "S256" &&
      /^[\w-]{43}$/.test(optionalText(request, "code_challenge") ?? "") &&
      optionalText(request, "device_id") !== undefined;
    return sound ? undefined : "request";
  }

  /** A code that one device can turn into tokens once. */
  authorize(userId: string, request: Params): string {
    if (this.faultOf(request)) throw invalid();
    const code = secret("code");
    this.codes.set(code, {
      userId,
      clientId: String(request.client_id),
      redirectUri: String(request.redirect_uri),
      challenge: String(request.code_challenge),
      deviceId: String(request.device_id),
      expiresAt: this.clock.wall() + CODE_MS,
    });
    return code;
  }

  redeem(request: Params): TokenSet {
    const code = optionalText(request, "code") ?? "";
    const authorization = this.codes.get(code);
    this.codes.delete(code);
    const verifier = optionalText(request, "code_verifier") ?? "";
    const sound =
      authorization &&
      authorization.expiresAt > this.clock.wall() &&
      authorization.clientId === request.client_id &&
      authorization.redirectUri === request.redirect_uri &&
      authorization.deviceId === request.device_id &&
      authorization.challenge === createHash("sha256").update(verifier).digest("base64url");
    if (!sound) throw refused();
    const { userId, clientId, deviceId } = authorization;
    return this.tokenSet({ userId, clientId, deviceId });
  }

  /** The reply brings the next refresh token, and ends this one. */
  rotate(request: Params): TokenSet {
    const now = this.clock.wall();
    for (const [token, { until }] of this.signIns) if (until <= now) this.signIns.delete(token);
    const held = this.signIns.get(optionalText(request, "refresh_token") ?? "");
    const { signIn } = held ?? {};
    const sound = signIn?.clientId === request.client_id && signIn?.deviceId === request.device_id;
    if (!held || !sound) throw refused();
    held.until = Math.min(held.until, now + LOST_REPLY_MS);
    return this.tokenSet(held.signIn);
  }

  /** The service's own token for whoever holds a gateway token. */
  exchange(bearer: string | undefined, audience: unknown) {
    const held = bearer === undefined ? undefined : this.access.get(bearer);
    if (!held || held.expiresAt <= this.clock.wall()) throw new GatewayRefusal(401, "unauthorized");
    if (audience !== "workbench") throw invalid();
    return this.serviceToken(held.signIn.userId, held.signIn.deviceId);
  }

  serviceToken(userId: string, deviceId?: string) {
    if (!this.accounts.find(userId)?.admitted) throw new GatewayRefusal(403, "no_workbench");
    const seconds = this.lifetimes.service;
    return { access_token: this.tokens.issue(userId, seconds, deviceId), expires_in: seconds };
  }

  revoke(token: string): void {
    this.revoked.push(token);
    const signIn = this.signIns.get(token)?.signIn;
    if (!signIn) return;
    for (const tokens of [this.signIns, this.access])
      for (const [each, held] of tokens) if (held.signIn === signIn) tokens.delete(each);
  }

  /** Ends every sign-in of somebody whose account is gone. */
  reject(userId: string): void {
    for (const [token, { signIn }] of this.signIns)
      if (signIn.userId === userId) this.revoke(token);
  }

  /** Forgets every sign-in, as when a user signs out everywhere. */
  rejectAll(): void {
    this.signIns.clear();
    this.access.clear();
  }

  private tokenSet(signIn: SignIn): TokenSet {
    const refresh_token = secret("gwr");
    const access_token = secret("gwa");
    const expires_in = this.lifetimes.gateway;
    this.signIns.set(refresh_token, { signIn, until: Number.POSITIVE_INFINITY });
    this.access.set(access_token, { signIn, expiresAt: this.clock.wall() + expires_in * 1000 });
    return { access_token, refresh_token, expires_in };
  }
}
