import { textOf } from "@/core/contract/outsideData";
import type { Session } from "@/core/contract/session";
import { ownValue } from "@/core/ownValue";
import type { ZhEnMsg } from "@/core/pair";
import { zhTexts } from "../text/zhTexts";

export type StateTone = "neutral" | "info" | "brand" | "warning" | "success" | "danger";

export const NEW_CHAT_TITLE_MSG: ZhEnMsg = { zh: "新对话", en: "New chat" };
export const NEW_CHAT_TITLE = NEW_CHAT_TITLE_MSG.zh;

export const sessionStateLabelMsg: Readonly<Record<string, ZhEnMsg>> = {
  queued: { zh: "排队中", en: "Queued" },
  starting: { zh: "启动中", en: "Starting" },
  running: { zh: "运行中", en: "Running" },
  waiting: { zh: "等待你", en: "Waiting for you" },
  idle: { zh: "空闲", en: "Idle" },
  suspended: { zh: "已挂起", en: "Suspended" },
  paused: { zh: "已暂停", en: "Paused" },
  remote: { zh: "在另一端运行", en: "Running elsewhere" },
  archived: { zh: "已归档", en: "Archived" },
  deleted: { zh: "已删除", en: "Deleted" },
};
export const sessionStateLabel = zhTexts(sessionStateLabelMsg);

export const sessionStateTone: Readonly<Record<string, StateTone>> = {
  queued: "neutral",
  starting: "info",
  running: "brand",
  waiting: "warning",
  idle: "success",
  suspended: "neutral",
  paused: "danger",
  remote: "info",
  archived: "neutral",
  deleted: "neutral",
};

const UNKNOWN_STATE_MSG: ZhEnMsg = { zh: "未知状态", en: "Unknown status" };

export const suspendReasonLabelMsg: Readonly<Record<string, ZhEnMsg>> = {
  planned_offline: { zh: "计划下线", en: "Planned shutdown" },
  lost: { zh: "意外丢失", en: "Lost unexpectedly" },
  expired_stop: { zh: "到期停机", en: "Stopped at expiry" },
  start_failed: {
    zh: "启动失败，再发一条消息即重试",
    en: "Failed to start. Send another message to retry",
  },
};
export const suspendReasonLabel = zhTexts(suspendReasonLabelMsg);

export const pauseReasonLabelMsg: Readonly<Record<string, ZhEnMsg>> = {
  quota_exhausted: { zh: "模型额度已用完", en: "Model usage limit reached" },
  subkey_invalid: { zh: "子 Key 失效", en: "Sub-key no longer valid" },
  subscription_inactive: { zh: "订阅失效", en: "Subscription inactive" },
  approval_timeout: { zh: "待答项超时", en: "Pending request timed out" },
  account_banned: { zh: "账号已被停用", en: "Account suspended" },
  config_required: { zh: "等待补充配置", en: "Waiting for configuration" },
  helper_offline: {
    zh: "执行设备已断开，重新连接后会自动继续",
    en: "The device running this task disconnected. It continues automatically when it reconnects",
  },
  subscription_account_removed: {
    zh: "这个任务使用的订阅账号已断开，请换一个模型继续",
    en: "The subscription account this task uses was disconnected. Switch to another model to continue",
  },
};
export const pauseReasonLabel = zhTexts(pauseReasonLabelMsg);

export const HELPER_OFFLINE_MANUAL_LABEL_MSG: ZhEnMsg = {
  zh: "执行设备已断开，重新连接后发消息继续",
  en: "The device running this task disconnected. Send a message to continue after it reconnects",
};
export const HELPER_OFFLINE_MANUAL_LABEL = HELPER_OFFLINE_MANUAL_LABEL_MSG.zh;

/** Once a session's lost device is back. One whose record leaves the flag out does, too. */
export const resumesByItself = (session: Session | undefined): boolean =>
  session?.auto_resume_on_reconnect !== false;

/** Why a session is paused; nothing without a reason that is known here. */
export function pauseReasonTextMsg(session: Session): ZhEnMsg | undefined {
  const reason = textOf(session.pause_reason) ?? "";
  if (reason === "helper_offline" && !resumesByItself(session)) {
    return HELPER_OFFLINE_MANUAL_LABEL_MSG;
  }
  return ownValue(pauseReasonLabelMsg, reason);
}

export function pauseReasonText(session: Session): string | undefined {
  return pauseReasonTextMsg(session)?.zh;
}

/** A session's state, with the reason in brackets where there is one. */
export function describeSessionMsg(session: Session): ZhEnMsg {
  const state = ownValue(sessionStateLabelMsg, session.state) ?? UNKNOWN_STATE_MSG;
  const reason = stateReasonMsg(session);
  if (!reason) return state;
  return { zh: `${state.zh}（${reason.zh}）`, en: `${state.en} (${reason.en})` };
}

export function describeSession(session: Session): string {
  return describeSessionMsg(session).zh;
}

/** Whether the service is still making up a title. */
export function isTitlePending(session: Session | undefined): boolean {
  return session?.title_pending === true && !session.title?.trim();
}

function stateReasonMsg(session: Session): ZhEnMsg | undefined {
  switch (session.state) {
    case "suspended":
      return ownValue(suspendReasonLabelMsg, textOf(session.suspend_reason) ?? "");
    case "paused":
      return pauseReasonTextMsg(session);
    default:
      return undefined;
  }
}
