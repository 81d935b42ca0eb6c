import type {
  NotificationKindValues,
  PushCategoryValues,
} from "@/core/contract/values/notifications";
import { ownValue } from "@/core/ownValue";
import type { IconName } from "@/design/icons/iconSets";
import type { BadgeTone } from "@/design/kit/lists/IconBadge";

type Category = (typeof PushCategoryValues)[number];
type KindTable<Value> = Partial<Record<(typeof NotificationKindValues)[number], Value>>;

const CATEGORIES: KindTable<Category> = {
  approval: "needs_attention",
  question: "needs_attention",
  env_missing: "needs_attention",
  takeover_required: "needs_attention",
  session_completed: "task_completed",
  schedule_completed: "task_completed",
  repair_result: "task_completed",
  session_failed: "task_failed",
  session_interrupted: "task_failed",
  schedule_failed: "task_failed",
  handoff_failed: "task_failed",
};

export type InboxIcon = { icon: IconName; tone: BadgeTone };

const WAITS: InboxIcon = { icon: "hand", tone: "warning" };
const DONE: InboxIcon = { icon: "check", tone: "success" };
const FILES: InboxIcon = { icon: "folder", tone: "neutral" };
const FAILED: InboxIcon = { icon: "close", tone: "danger" };
const RISK: InboxIcon = { icon: "warn", tone: "warning" };
const PLAN: InboxIcon = { icon: "wallet", tone: "neutral" };
const COMPUTER: InboxIcon = { icon: "desktop", tone: "neutral" };
const OTHER: InboxIcon = { icon: "bell", tone: "neutral" };

const ICONS: KindTable<InboxIcon> = {
  approval: WAITS,
  question: WAITS,
  takeover_required: WAITS,
  session_completed: DONE,
  schedule_completed: DONE,
  repair_result: FILES,
  env_missing: FILES,
  session_failed: FAILED,
  session_interrupted: FAILED,
  schedule_failed: FAILED,
  handoff_failed: FAILED,
  schedule_paused: { icon: "clock", tone: "neutral" },
  sync_conflict: RISK,
  secret_leak: RISK,
  expiring: PLAN,
  retention_expiring: PLAN,
  subscription: PLAN,
  usage_threshold: PLAN,
  environment_ready: COMPUTER,
  desktop_traffic: COMPUTER,
};

/** The switch of the settings that a kind of notice belongs to, if it has one. */
export const noticeCategory = (kind: string | undefined): Category | undefined =>
  ownValue(CATEGORIES, kind ?? "");

export const inboxIcon = (kind: string | undefined): InboxIcon =>
  ownValue(ICONS, kind ?? "") ?? OTHER;
