import { ApiError, errorText, NetworkError, ZhEnError } from "../api/errors";
import type { ZhEnMsg } from "../pair";
import type { OutboxEntry } from "./outboxEntry";

export class SendTimeoutError extends ZhEnError {
  constructor() {
    super({ zh: "发送超时", en: "Send timed out" });
    this.name = "SendTimeoutError";
  }
}

export const SIGNED_OUT_MSG: ZhEnMsg = {
  zh: "已退出登录，消息不再发送",
  en: "Signed out. The message won’t be sent",
};

export const WITHDRAWN_MSG: ZhEnMsg = { zh: "消息已撤回", en: "Message withdrawn" };

export const MISSING_ENTRY_MSG: ZhEnMsg = {
  zh: "没有这条待发消息",
  en: "This message is no longer in the send queue",
};

const OFFLINE: ZhEnMsg = {
  zh: "发送失败：网络不通，可重试",
  en: "Couldn’t send: you’re offline. Try again",
};

const NO_ANSWER: ZhEnMsg = {
  zh: "发送失败：等待服务器响应超时，可重试",
  en: "Couldn’t send: the server didn’t respond in time. Try again",
};

/** Whether the same request may well succeed a moment later. */
export function isTransientSendError(error: unknown): boolean {
  return (
    error instanceof NetworkError ||
    error instanceof SendTimeoutError ||
    (error instanceof ApiError && (error.status === 502 || error.status === 503))
  );
}

/** What a failed entry says about its failure. */
export function failureOf(
  error: unknown,
): Pick<OutboxEntry, "errorCode" | "errorText" | "errorMsg"> {
  const errorMsg = failureMsg(error);
  return { errorCode: failureCode(error), errorText: errorMsg.zh, errorMsg };
}

function failureCode(error: unknown): string | undefined {
  if (error instanceof NetworkError) return "NETWORK";
  if (error instanceof SendTimeoutError) return "TIMEOUT";
  return error instanceof ApiError ? error.code : undefined;
}

function failureMsg(error: unknown): ZhEnMsg {
  if (error instanceof NetworkError) return OFFLINE;
  if (error instanceof SendTimeoutError) return NO_ANSWER;
  return {
    zh: `发送失败：${errorText(error, "zh")}`,
    en: `Couldn’t send: ${errorText(error, "en")}`,
  };
}
