import type { ZhEnMsg } from "@/core/pair";

/** What happened to a timer, by the event's action; the second pair is a reason or a time. */
const EVENT_MSG = {
  created: (name: ZhEnMsg): ZhEnMsg => ({
    zh: `已创建定时「${name.zh}」`,
    en: `Created timer “${name.en}”`,
  }),
  updated: (name: ZhEnMsg): ZhEnMsg => ({
    zh: `已修改定时「${name.zh}」`,
    en: `Updated timer “${name.en}”`,
  }),
  renewed: (name: ZhEnMsg): ZhEnMsg => ({
    zh: `已续期定时「${name.zh}」`,
    en: `Renewed timer “${name.en}”`,
  }),
  deleted: (name: ZhEnMsg): ZhEnMsg => ({
    zh: `已删除定时「${name.zh}」`,
    en: `Deleted timer “${name.en}”`,
  }),
  skipped: (name: ZhEnMsg, reason: ZhEnMsg): ZhEnMsg => ({
    zh: `定时「${name.zh}」本次已跳过：${reason.zh}`,
    en: `Timer “${name.en}” skipped this run: ${reason.en}`,
  }),
  expiring: (name: ZhEnMsg, time: ZhEnMsg): ZhEnMsg => ({
    zh: `定时「${name.zh}」即将到期（${time.zh}），续期后再延 7 天`,
    en: `Timer “${name.en}” expires soon (${time.en}). Renew it to extend by 7 days`,
  }),
  expired: (name: ZhEnMsg): ZhEnMsg => ({
    zh: `定时「${name.zh}」已到期，已停用`,
    en: `Timer “${name.en}” expired and was turned off`,
  }),
  cancelled: (name: ZhEnMsg, reason: ZhEnMsg): ZhEnMsg => ({
    zh: `定时「${name.zh}」已停用${reason.zh && `：${reason.zh}`}`,
    en: `Timer “${name.en}” was turned off${reason.en && `: ${reason.en}`}`,
  }),
  failed: (name: ZhEnMsg, reason: ZhEnMsg): ZhEnMsg => ({
    zh: `定时任务「${name.zh}」这次没能执行：${reason.zh}；之后到点照常触发`,
    en: `Timer “${name.en}” didn’t run this time: ${reason.en}. It will still fire at the next scheduled time`,
  }),
  changed: (name: ZhEnMsg): ZhEnMsg => ({
    zh: `定时「${name.zh}」有变化`,
    en: `Timer “${name.en}” changed`,
  }),
} as const;

const REASON_MSG: Readonly<Record<string, ZhEnMsg>> = {
  delivered: { zh: "已发到会话", en: "Sent to the session" },
  queued: { zh: "会话忙，已排队", en: "Session busy; queued" },
  session_busy: { zh: "会话忙", en: "Session busy" },
  session_paused: { zh: "会话已暂停", en: "Session paused" },
  device_offline: { zh: "设备离线", en: "Device offline" },
  env_not_running: { zh: "云主机未运行", en: "Cloud server not running" },
  session_gone: { zh: "会话已不可用", en: "Session unavailable" },
  entitlement_required: {
    zh: "需要有效订阅或可用额度",
    en: "Needs an active subscription or available usage limit",
  },
  subscription_inactive: { zh: "订阅已失效", en: "Subscription inactive" },
  user: { zh: "你已停用", en: "Turned off by you" },
  agent: { zh: "Agent 已停用", en: "Turned off by the Agent" },
  consecutive_failures: { zh: "连续失败 3 次", en: "Failed 3 times in a row" },
  queue_timeout_device_offline: {
    zh: "执行设备离线，排队超时",
    en: "Device offline; timed out in queue",
  },
  queue_timeout_paused: { zh: "会话暂停，排队超时", en: "Session paused; timed out in queue" },
  queue_timeout: { zh: "排队超时", en: "Timed out in queue" },
};

/** Texts of timers: schedules that belong to one session and send a message into it. */
export const SESSION_TIMER_MSG = {
  entry: { zh: "会话定时", en: "Session timer" },
  queued: { zh: "定时", en: "Timer" },
  renew: { zh: "续期", en: "Renew" },
  renewDone: { zh: "已续期 7 天", en: "Renewed for 7 days" },
  renewFailed: (error: string): ZhEnMsg => ({
    zh: `续期失败：${error}`,
    en: `Couldn't renew: ${error}`,
  }),
  gone: { zh: "这个定时已不存在", en: "This timer no longer exists" },
  triggered: (name: ZhEnMsg): ZhEnMsg => ({
    zh: `定时触发 · ${name.zh}`,
    en: `Timer fired · ${name.en}`,
  }),
  ev: EVENT_MSG,
  reasons: REASON_MSG,
} as const;

/** Why a run failed, worded to stand inside the notice's sentence. */
export const TIMER_FAIL_REASON_MSG: Readonly<Record<string, ZhEnMsg>> = {
  queue_timeout_device_offline: {
    zh: "执行设备离线，排队超时已移出",
    en: "the device was offline, so it timed out in the queue and was removed",
  },
  queue_timeout_paused: {
    zh: "会话已暂停，排队超时已移出",
    en: "the session was paused, so it timed out in the queue and was removed",
  },
  queue_timeout: {
    zh: "到下一次触发时仍在排队，已移出",
    en: "it was still queued at the next scheduled time and was removed",
  },
};

export const TIMER_FAIL_FALLBACK_MSG: ZhEnMsg = {
  zh: "排队超时已移出",
  en: "it timed out in the queue and was removed",
};
