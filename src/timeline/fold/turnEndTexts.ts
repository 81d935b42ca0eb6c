import type { ZhEnMsg } from "@/core/pair";
import type { NoticeTone } from "./foldItem";

/** Error codes that folding gives notices of their own. */
export const RUNNER_UPGRADING = "runner_upgrading";
export const CREDENTIAL_MISSING_CODE = "credential_missing";

/** These say already what is wrong with the subscription, whatever their message sounds like. */
export const SUBSCRIPTION_ERROR_CODES: ReadonlySet<string> = new Set([
  "subkey_invalid",
  "subscription_unauthorized",
  "subscription_expired",
  "subscription_inactive",
  "subscription_account_removed",
  "subscription_plan_insufficient",
]);

export const RUNNER_UPGRADING_MSG: ZhEnMsg = {
  zh: "云主机正在更新，稍候自动重试",
  en: "Your cloud server is updating — retrying automatically",
};

export const RUNNER_UPGRADE_INTERRUPT_MSG: ZhEnMsg = {
  zh: "云主机升级，本轮已中断，可以重发",
  en: "Your cloud server upgraded and this turn stopped. You can resend",
};
export const RUNNER_UPGRADE_INTERRUPT_TEXT = RUNNER_UPGRADE_INTERRUPT_MSG.zh;

export const SHUTDOWN_STOP_MSG: ZhEnMsg = {
  zh: "云主机停机或替换，本轮已中断。已完成的步骤和文件都保留着，发消息可以继续。",
  en: "Your cloud server stopped or was replaced, so this turn ended. Finished steps and files are kept — send a message to continue.",
};
export const SHUTDOWN_STOP_TEXT = SHUTDOWN_STOP_MSG.zh;

export const HELPER_OFFLINE_STOP_MSG: ZhEnMsg = {
  zh: "执行设备已断开，这一轮已暂停；重新连接后会自动继续",
  en: "The device running this task disconnected. This turn is paused and continues automatically when it reconnects.",
};
export const HELPER_OFFLINE_STOP_TEXT = HELPER_OFFLINE_STOP_MSG.zh;

export const DORMANT_MSG: ZhEnMsg = {
  zh: "会话已休眠，下次发消息自动恢复",
  en: "This chat is asleep and wakes when you send a message",
};
export const DORMANT_TEXT = DORMANT_MSG.zh;

export const CLI_NOT_LOGGED_IN_MSG: ZhEnMsg = {
  zh: "这个 Agent 没有可用的登录凭据，这里不能执行 /login。点输入框里的模型，改用 Plus 或可用的订阅后重试；要用订阅，到设置 · 账户重新连接。",
  en: "This agent has no sign-in credentials, and /login can’t be run here. Choose Plus or an available subscription from the model menu and try again, or reconnect your subscription in Settings · Account.",
};

/** By the reason of an interruption. */
export const INTERRUPT_REASON_MSG: Readonly<Record<string, ZhEnMsg>> = {
  runner_restarted: {
    zh: "云主机上的执行服务重启了，本轮已中断。已完成的步骤和文件都保留着，发消息可以接着继续。",
    en: "The agent service on your cloud server restarted, so this turn stopped. Finished steps and files are kept — send a message to pick up where it left off.",
  },
  lost: {
    zh: "云主机意外断开，本轮已中断。恢复后发消息可以继续。",
    en: "Your cloud server went offline unexpectedly, so this turn stopped. Send a message to continue once it’s back.",
  },
  planned_offline: {
    zh: "云主机维护或迁移，本轮已中断。恢复后发消息可以继续。",
    en: "Your cloud server went offline for maintenance or migration, so this turn stopped. Send a message to continue once it’s back.",
  },
  start_failed: {
    zh: "本轮没能在云主机上启动，发消息可以重试。",
    en: "This turn couldn’t start on your cloud server. Send a message to try again.",
  },
};

/** For ends of a turn that nothing more exact is known about. */
export const GENERIC_END_NOTICES = {
  turn_stopped: {
    tone: "info",
    msg: {
      zh: "本轮已停止。已完成的步骤和文件都保留着。",
      en: "This turn stopped. Finished steps and files are kept.",
    },
  },
  run_interrupted: {
    tone: "warning",
    msg: {
      zh: "本轮已中断（环境暂时不在，就绪后可继续对话，不会自动重跑）",
      en: "This turn was interrupted (the environment is temporarily unavailable). You can keep chatting once it’s ready; it won’t rerun automatically.",
    },
  },
  run_failed: {
    tone: "danger",
    msg: { zh: "运行失败，输出已保留", en: "Run failed. Output is kept" },
  },
} satisfies Record<string, { tone: NoticeTone; msg: ZhEnMsg }>;
