import { fieldsOf, textOf } from "@/core/contract/outsideData";
import type { WorkbenchToken } from "@/core/ports";
import { base64UrlDecode } from "./base64Url";
import { UNAVAILABLE, UnavailableError } from "./gatewayErrors";

export type GatewayTokenSet = {
  access_token: string;
  refresh_token: string;
  /** Seconds. */
  expires_in: number;
};

export function gatewayTokenSet(body: unknown): GatewayTokenSet {
  const fields = fieldsOf(body);
  const access_token = textOf(fields.access_token);
  const refresh_token = textOf(fields.refresh_token);
  const { expires_in } = fields;
  if (!access_token || !refresh_token || typeof expires_in !== "number") {
    throw new UnavailableError(UNAVAILABLE.tokenReply);
  }
  return { access_token, refresh_token, expires_in };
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
    return textOf(fieldsOf(JSON.parse(utf8(payload))).user_id) ?? null;
  } catch {
    return null;
  }
}

/** `now` is the time of receipt. */
export function workbenchTokenOf(body: unknown, now: number): WorkbenchToken {
  const { access_token: received, expires_in } = fieldsOf(body);
  const access_token = textOf(received);
  if (!access_token || typeof expires_in !== "number" || !(expires_in > 0)) {
    throw new UnavailableError(UNAVAILABLE.serviceTokenReply);
  }
  const user_id = jwtUserId(access_token);
  if (!user_id) throw new UnavailableError(UNAVAILABLE.noUserId);
  return { access_token, expires_at: now + expires_in * 1000, user_id };
}
