import { ExchangeRejected, GatewayError, NetworkError, SignedOut, Stale } from "./gatewayErrors";

export type LoginFailure = {
  ok: false;
  reason:
    | "network"
    | "unavailable"
    | "refused"
    | "no_workbench"
    | "storage"
    | "cancelled"
    | "timeout"
    | "browser"
    | "callback"
    | "state_mismatch"
    | "denied";
  /** The gateway's HTTP status. */
  status?: number;
  /** The gateway's own code, or the one that the browser came back with. */
  code?: string;
  /** Trying again may help. */
  retryable: boolean;
};

/** How an attempt to sign in ended. */
export type LoginResult = { ok: true; userId: string } | LoginFailure;

export const CANCELLED: LoginFailure = { ok: false, reason: "cancelled", retryable: false };

/** For diagnostics. */
export const failureLine = ({ reason, status, code }: LoginFailure) =>
  [reason, status, code].filter(Boolean).join(" ");

export function loginFailure(error: unknown): LoginFailure {
  if (error instanceof NetworkError) return { ok: false, reason: "network", retryable: true };
  if (error instanceof Stale) return CANCELLED;
  if (error instanceof ExchangeRejected && error.status === 403) {
    return { ok: false, reason: "no_workbench", status: 403, retryable: false };
  }
  if (error instanceof SignedOut) return { ok: false, reason: "refused", retryable: false };
  if (!(error instanceof GatewayError)) {
    return { ok: false, reason: "unavailable", retryable: true };
  }
  const { status, code } = error;
  const passing = status === 401 || status >= 500;
  return {
    ok: false,
    reason: passing ? "unavailable" : "refused",
    status,
    ...(code ? { code } : {}),
    retryable: passing || status === 429,
  };
}
