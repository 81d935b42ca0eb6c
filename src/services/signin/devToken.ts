import type { WorkbenchToken } from "@/core/ports";

const LIFE_MS = 12 * 3_600_000;
const NAMES_USER = "mock.";

/** Wraps a raw access token. "mock." followed by a user id is the token of a made-up user. */
export function devToken(accessToken: string, now = Date.now()): WorkbenchToken {
  return {
    access_token: accessToken,
    expires_at: now + LIFE_MS,
    user_id: accessToken.startsWith(NAMES_USER) ? accessToken.slice(NAMES_USER.length) : "dev",
  };
}
