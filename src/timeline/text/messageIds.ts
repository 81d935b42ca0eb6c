import type { ZhEnMsg } from "@/core/pair";

/** Who sends a message chooses its id, and the beginning tells messages that no person wrote. */
export const AUTO_RESUME_PREFIX = "wb_auto_resume_";
export const AUTO_RESUME_SWITCH_PREFIX = "wb_auto_resume_switch_";
export const LIMIT_RETRY_PREFIX = "wb_limit_continue_";

export const AUTO_RESUME_SWITCH_MSG: ZhEnMsg = {
  zh: "已换用新的模型来源，已自动继续",
  en: "Switched to a new model source and continued automatically",
};
export const AUTO_RESUME_SWITCH_LABEL = AUTO_RESUME_SWITCH_MSG.zh;

export const SUBAGENTS_MERGE_MSG: ZhEnMsg = {
  zh: "子代理已全部完成，AI 继续处理",
  en: "All subagents finished. The AI is continuing.",
};
export const SUBAGENTS_MERGE_LABEL = SUBAGENTS_MERGE_MSG.zh;

export const LIMIT_RETRY_MSG: ZhEnMsg = {
  zh: "上一轮因模型用量限制中断。请继续刚才被打断的任务，接着没做完的部分做，不要从头重做已完成的步骤",
  en: "The previous turn stopped because of a model usage limit. Please continue the interrupted task from where it stopped; do not redo steps that are already done",
};

export const LIMIT_ERROR_CODES: ReadonlySet<string> = new Set([
  "quota_exhausted",
  "rate_limited",
  "rate_limit",
  "rate_limit_exceeded",
  "usage_limit",
  "usage_limit_exceeded",
]);

const LIMIT_TEXT =
  /hit your [^.\n]{0,40}limit|usage limit|rate[ _-]?limit|额度已?用完|用量(?:已达)?(?:上限|限制)|限流/i;

/** An automatic resume, or a request to go on after a usage limit. */
export function isAutoResumeClientMsgId(id: unknown): boolean {
  return (
    typeof id === "string" &&
    (id.startsWith(AUTO_RESUME_PREFIX) || id.startsWith(LIMIT_RETRY_PREFIX))
  );
}

/**
 * Whether a user message only keeps the agent going, so that the timeline shows nothing for it.
 * Messages that a timer sent do show.
 */
export function hiddenAutoResume(payload: Record<string, unknown>): boolean {
  return (
    Boolean(payload.auto_resume) ||
    payload.trigger === "subagents" ||
    isAutoResumeClientMsgId(payload.clientMsgId)
  );
}

export function limitRetryClientMsgId(now: number = Date.now()): string {
  return `${LIMIT_RETRY_PREFIX}${now}`;
}

export function isLimitError(error: { code?: string; text?: string }): boolean {
  return LIMIT_ERROR_CODES.has(error.code ?? "") || LIMIT_TEXT.test(error.text ?? "");
}
