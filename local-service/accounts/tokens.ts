import { randomBytes } from "node:crypto";
import type { ServiceClock } from "../clock";

type Grant = { userId: string; deviceId?: string; expiresAt: number };

export const secret = (prefix: string) => `${prefix}_${randomBytes(24).toString("base64url")}`;
const part = (value: unknown) => Buffer.from(JSON.stringify(value)).toString("base64url");

/** The service's access tokens. A new one is a JWT in form; what counts is that it was issued here. */
export class ServiceTokens {
  private readonly grants = new Map<string, Grant>();

  constructor(private readonly clock: ServiceClock) {}

  issue(userId: string, seconds: number, deviceId?: string): string {
    const expiresAt = this.clock.wall() + seconds * 1000;
    const payload = { user_id: userId, exp: Math.floor(expiresAt / 1000) };
    const token = `${part({ alg: "opaque", typ: "JWT" })}.${part(payload)}.${secret("s")}`;
    this.grants.set(token, { userId, deviceId, expiresAt });
    return token;
  }

  /** The user whom a valid token names. */
  userOf(token: string | undefined): string | undefined {
    const grant = token === undefined ? undefined : this.grants.get(token);
    return grant && grant.expiresAt > this.clock.wall() ? grant.userId : undefined;
  }

  /** The device on which the token's user signed in. */
  deviceOf(token: string | undefined): string | undefined {
    return token === undefined ? undefined : this.grants.get(token)?.deviceId;
  }

  /** None of this user's tokens is good any longer. */
  reject(userId: string): void {
    for (const [token, grant] of this.grants) {
      if (grant.userId === userId) this.grants.delete(token);
    }
  }

  /** No token issued so far is good any longer. */
  rejectAll(): void {
    this.grants.clear();
  }
}
