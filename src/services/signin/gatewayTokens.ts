import type { WorkbenchToken } from "@/core/ports";
import { base64UrlDecode } from "./base64Url";
import { UNAVAILABLE, UnavailableError } from "./gatewayErrors";
import { isFilled, isRecord } from "./gatewayHttp";

export type GatewayTokenSet = {
  access_token: string;
  refresh_token: string;
  /** Seconds. */
  expires_in: number;
};

export function gatewayTokenSet(body: unknown): GatewayTokenSet {
  if (isRecord(body)) {
    const { access_token, refresh_token, expires_in } = body;
    if (isFilled(access_token) && isFilled(refresh_token) && typeof expires_in === "number") {
      return { access_token, refresh_token, expires_in };
    }
  }
  throw new UnavailableError(UNAVAILABLE.tokenReply);
}

/** Not every phone has a text decoder. Throws when the bytes aren't UTF-8. */
function utf8(bytes: Uint8Array): string {
  const escaped = Array.from(bytes, (byte) => `%${byte.toString(16).padStart(2, "0")}`);
  return decodeURIComponent(escaped.join(""));
}

/** The user whom a token names. Its signature is the service's business. */
export function jwtUserId(token: string): string | null {
  const payload = base64UrlDecode(token.split(".")[1] ?? "");
  if (!payload) return null;
  try {
    const claims: unknown = JSON.parse(utf8(payload));
    return isRecord(claims) && isFilled(claims.user_id) ? claims.user_id : null;
  } catch {
    return null;
  }
}

/** `now` is the time of receipt. */
export function workbenchToken(body: unknown, now: number): WorkbenchToken {
  const { access_token, expires_in } = isRecord(body) ? body : {};
  if (!isFilled(access_token) || typeof expires_in !== "number" || !(expires_in > 0)) {
    throw new UnavailableError(UNAVAILABLE.serviceTokenReply);
  }
  const user_id = jwtUserId(access_token);
  if (!user_id) throw new UnavailableError(UNAVAILABLE.noUserId);
  return { access_token, expires_at: now + expires_in * 1000, user_id };
}
