import type { ZhEnMsg } from "@/core/pair";
import { twoDigits } from "./clock";

/** Error codes that end a wait for a cloud computer that doesn't answer. */
export const ENV_UNRESPONSIVE_CODE = "environment_unresponsive";
export const CREDENTIALS_UNAVAILABLE_CODE = "credentials_unavailable";

export const ENV_WAITING_MSG: ZhEnMsg = {
  zh: "云主机暂时没响应（可能太忙），正在等它恢复，消息已保留",
  en: "Your cloud server isn’t responding right now (it may be busy). Waiting for it to recover — your message is kept",
};

export const ENV_RECOVERED_MSG: ZhEnMsg = {
  zh: "云主机已恢复，继续执行",
  en: "Your cloud server is back. Continuing",
};

export type EnvWaitNote = { state: "waiting"; deadline?: string } | { state: "recovered" };

export function envWaitNote(
  record: { state?: string; deadline?: string } | undefined,
): EnvWaitNote | undefined {
  switch (record?.state) {
    case "waiting":
      return { state: "waiting", ...(record.deadline && { deadline: record.deadline }) };
    case "recovered":
      return { state: "recovered" };
    default:
      return undefined;
  }
}

/** How much longer the service waits, as a countdown. */
export function envWaitLeftMsg(leftMs: number | undefined): ZhEnMsg | undefined {
  if (!leftMs || !(leftMs > 0)) return undefined;
  const seconds = Math.ceil(leftMs / 1000);
  const left = `${Math.floor(seconds / 60)}:${twoDigits(seconds % 60)}`;
  return { zh: `最多再等 ${left}`, en: `up to ${left} more` };
}
