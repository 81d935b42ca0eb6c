/*
 * Maps each kind of notice to its default text in two languages and, for some, to a preference
 * category. `Notifications.record` copies the category into the notice and uses the text as its
 * summary, unless the caller brings one. `raise` sends a push just for a kind with a category
 * whose switch is on. The kinds without one still reach the inbox and the sockets, but no phone.
 */
import type { Notice } from "@/core/contract/notify";
import type { NotificationKindValues } from "@/core/contract/values/notifications";
import type { Pair } from "../language";

/**
 * Derived from the contract's list, so a value added there fails to compile until `noticeKinds`
 * has an entry for it.
 */
export type NoticeKind = (typeof NotificationKindValues)[number];

/**
 * The texts name no subject, since the notice's title does: "One" is followed by "Waits for your
 * approval." A category has to match the name of a switch in the preferences, because `raise` uses
 * it as the key to look that switch up.
 */
type KindFacts = Pair & Pick<Notice, "category">;

/** What each kind of notice says, and the switch in the user's preferences that it belongs to. */
export const noticeKinds: Readonly<Record<NoticeKind, KindFacts>> = {
  approval: {
    category: "needs_attention",
    zh: "正在等你批准。",
    en: "Waits for your approval.",
  },
  question: {
    category: "needs_attention",
    zh: "有问题要问你。",
    en: "Has a question for you.",
  },
  takeover_required: {
    category: "needs_attention",
    zh: "需要你在云主机上接手操作。",
    en: "Needs you to take over on the cloud computer.",
  },
  env_missing: {
    category: "needs_attention",
    zh: "运行环境里缺少一项设置。",
    en: "Its environment lacks a setting.",
  },
  sync_conflict: {
    category: "needs_attention",
    zh: "两份副本改了同一个文件，请选择保留哪一份。",
    en: "Two copies changed the same file. Choose which one stays.",
  },
  secret_leak: {
    category: "needs_attention",
    zh: "文件里发现一个密钥，请尽快更换。",
    en: "A key was found in its files. Replace it soon.",
  },
  session_completed: {
    category: "task_completed",
    zh: "已完成，可以查看结果。",
    en: "Finished. The results are ready.",
  },
  schedule_completed: {
    category: "task_completed",
    zh: "定时任务已运行完成。",
    en: "The scheduled run has finished.",
  },
  repair_result: {
    category: "task_completed",
    zh: "运行环境已修复。",
    en: "Its environment works again.",
  },
  session_failed: {
    category: "task_failed",
    zh: "运行失败，任务已停止。",
    en: "Something went wrong, and the task has stopped.",
  },
  session_interrupted: {
    category: "task_failed",
    zh: "运行中断，发送消息即可继续。",
    en: "Was interrupted. Send a message to go on.",
  },
  schedule_failed: {
    category: "task_failed",
    zh: "定时任务运行失败。",
    en: "The scheduled run has failed.",
  },
  schedule_paused: {
    category: "task_failed",
    zh: "连续失败三次，定时任务已暂停。",
    en: "Paused after three failed runs.",
  },
  handoff_failed: {
    category: "task_failed",
    zh: "没能移到另一台设备。",
    en: "Couldn’t be moved to the other device.",
  },
  environment_ready: { zh: "已准备好，可以使用。", en: "Is set up and ready to use." },
  desktop_traffic: { zh: "本月流量已用掉八成。", en: "Has used 80% of this month’s traffic." },
  subscription: { zh: "已续订一个月。", en: "Renewed for another month." },
  usage_threshold: { zh: "本周用量已用掉八成。", en: "80% of this week’s usage is spent." },
  expiring: { zh: "将在三天后到期。", en: "Expires in three days." },
  retention_expiring: { zh: "七天后将被删除。", en: "Will be deleted in seven days." },
  ops_todo: { zh: "有一件事等待处理。", en: "Something is left to do." },
  alert: { zh: "请查看一下。", en: "Have a look at this." },
};
