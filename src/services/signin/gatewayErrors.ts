import { NetworkError as AnyNetworkError, CoreError } from "@/core/api/errors";
import type { ZhEnMsg } from "@/core/pair";

/* Failures between the app and the account gateway. A call that needed a token fails with them, too. */

const NETWORK_MSG: ZhEnMsg = {
  zh: "网络不通，请稍后重试",
  en: "No network connection. Try again later",
};

/** The gateway refused, or failed. */
export class GatewayError extends CoreError {
  readonly msg: ZhEnMsg;

  constructor(
    readonly status: number,
    readonly code: string | null,
  ) {
    const zh = `网关返回 ${status}${code ? `（${code}）` : ""}`;
    super("GatewayError", zh);
    this.msg = { zh, en: `The sign-in service answered ${status}${code ? ` (${code})` : ""}` };
  }
}

/** The gateway wasn't reached, or didn't answer in time. */
export class NetworkError extends AnyNetworkError {
  override readonly msg = NETWORK_MSG;

  constructor(options?: ErrorOptions) {
    super(NETWORK_MSG.zh, options);
  }
}

/** There is no token right now, but the user stays signed in. */
export class UnavailableError extends CoreError {
  constructor(readonly msg: ZhEnMsg) {
    super("UnavailableError", msg.zh);
  }
}

/** The gateway doesn't know this sign-in any more. */
export class SignedOut extends CoreError {
  constructor(name = "SignedOut") {
    super(name, "");
  }
}

/** The gateway keeps the user from the service. */
export class ExchangeRejected extends SignedOut {
  constructor(readonly status: number) {
    super("ExchangeRejected");
  }
}

/** The sign-in that this work was for is over. Never thrown to callers of `GatewaySession`. */
export class Stale extends CoreError {
  constructor() {
    super("Stale", "");
  }
}

/** A failure in a word, for diagnostics. */
export function why(error: unknown): string {
  if (error instanceof GatewayError) return [error.status, error.code].filter(Boolean).join(" ");
  if (error instanceof NetworkError) return "network";
  return error instanceof Error ? error.name : "unknown";
}

/** Texts of `UnavailableError`. */
export const UNAVAILABLE = {
  tokenReply: {
    zh: "网关令牌响应格式不对",
    en: "The sign-in service sent a reply we couldn’t read",
  },
  clerkToken: { zh: "Clerk 会话没有令牌", en: "The sign-in session has no token" },
  noCode: {
    zh: "authorize 成功但没有授权码",
    en: "The sign-in service sent no authorization code",
  },
  serviceTokenReply: {
    zh: "工作台令牌响应格式不对",
    en: "The sign-in service sent an access token we couldn’t read",
  },
  noUserId: { zh: "工作台令牌缺少 user_id", en: "The access token names no user" },
  store: {
    zh: "本机登录凭据暂时无法保存，稍后重试",
    en: "This device can’t save your sign-in right now. Try again later",
  },
} satisfies Record<string, ZhEnMsg>;
