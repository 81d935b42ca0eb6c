import type { LoginClient } from "@/config/brand";
import { headOf } from "@/timeline/text/cutText";
import { constantTimeEqual } from "./pkce";

export const BROWSER_AUTH_TIMEOUT_MS = 600_000;
const LONGEST_DEVICE_NAME = 64;
const LONGEST_ERROR = 64;

type AuthorizationRequest = {
  client: LoginClient;
  challenge: string;
  state: string;
  deviceId: string;
  deviceName: string;
  lang: "en" | "zh";
};

/** What the browser came back with, and from which of the pages. */
export type BrowserCallback<Page> =
  | { ok: true; code: string; page: Page }
  | {
      ok: false;
      reason: "callback" | "state_mismatch" | "denied";
      error?: string;
      page?: Page;
    };

/** The gateway refuses longer names. */
export const cutDeviceName = (name: string) => headOf(name, LONGEST_DEVICE_NAME);

/** The page on which somebody lets this device sign in. */
export function authorizeUrl(pageBase: string, request: AuthorizationRequest): string {
  const { client, challenge, state, deviceId, deviceName, lang } = request;
  const query = Object.entries({
    mode: "browser",
    client_id: client.clientId,
    redirect_uri: client.redirectUri,
    code_challenge: challenge,
    code_challenge_method: "S256",
    state,
    device_id: deviceId,
    device_name: cutDeviceName(deviceName),
    platform: client.platform,
    lang,
  }).map(([key, value]) => `${key}=${encodeURIComponent(value)}`);
  return `${pageBase.replace(/\/+$/, "")}/desktop-auth?${query.join("&")}`;
}

/** The first value of each key counts; a piece that can't be decoded is left out. */
export function parseParams(text: string): Map<string, string> {
  const params = new Map<string, string>();
  for (const piece of text.split("&")) {
    const [, key = "", value = ""] = /^([^=]*)=?(.*)$/s.exec(piece.replaceAll("+", " ")) ?? [];
    if (piece === "") continue;
    try {
      const name = decodeURIComponent(key);
      const decoded = decodeURIComponent(value);
      if (!params.has(name)) params.set(name, decoded);
    } catch {
      // A bad escape spoils only its own piece.
    }
  }
  return params;
}

const ADDRESS = /^([a-z][a-z\d+.-]*):(.*)$/is;

/** In lower case; empty when the address has none. */
export const redirectScheme = (address: string) => ADDRESS.exec(address)?.[1]?.toLowerCase() ?? "";

/** Systems return an address with differing slashes, and with the scheme in either case. */
function normalForm(address: string): string {
  const rest = ADDRESS.exec(address)?.[2];
  if (rest === undefined) return "";
  return `${redirectScheme(address)}:/${rest.replace(/^\/+|\/+$/g, "")}`;
}

/** Reads the address at which one of the pages has led back to the app. */
export function parseCallback<Page extends { state: string }>(
  address: string,
  redirectUri: string,
  pages: readonly Page[],
): BrowserCallback<Page> {
  const [, path = "", query = "", fragment = ""] =
    /^([^?#]*)(?:\?([^#]*))?(?:#(.*))?$/s.exec(address) ?? [];
  const returned = normalForm(path);
  if (returned === "" || returned !== normalForm(redirectUri)) {
    return { ok: false, reason: "callback" };
  }
  const params = new Map([...parseParams(fragment), ...parseParams(query)]);
  const returnedState = params.get("state");
  const page = pages.find(({ state }) => returnedState && constantTimeEqual(returnedState, state));
  if (!page) return { ok: false, reason: "state_mismatch" };
  const error = params.get("error");
  if (error) {
    const reason = error === "access_denied" ? "denied" : "callback";
    return { ok: false, reason, error: error.slice(0, LONGEST_ERROR), page };
  }
  const code = params.get("code");
  return code ? { ok: true, code, page } : { ok: false, reason: "callback", page };
}
