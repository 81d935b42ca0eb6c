import type { NotificationPreferences } from "@/core/contract/notify";
import { textKey } from "@/i18n/textKey";
import type { PushPermission } from "@/services/platform/push/pushPort";

type Category = Exclude<keyof NotificationPreferences, "push_enabled">;

export const PUSH_CATEGORIES: readonly { key: Category; title: string; sub: string }[] = [
  {
    key: "task_completed",
    title: textKey("Task completed"),
    sub: textKey("Results are ready."),
  },
  {
    key: "needs_attention",
    title: textKey("Needs your attention"),
    sub: textKey("Approvals, questions, manual actions and sync conflicts."),
  },
  {
    key: "task_failed",
    title: textKey("Task exceptions"),
    sub: textKey("Failures, interruptions and paused schedules."),
  },
];

type PermissionView = {
  sub: string;
  button: string;
  /** Where only the system's settings can change the permission, the button leads there. */
  action: "request" | "settings";
};

/** How the settings show the system's permission, which is null until it was read. */
export function permissionView(permission: PushPermission | null): PermissionView {
  const { status = "undetermined", canAskAgain = true } = permission ?? {};
  if (status === "granted") {
    return { sub: textKey("Allowed"), button: textKey("Review"), action: "settings" };
  }
  if (status === "denied" && !canAskAgain) {
    return {
      sub: textKey("Denied · enable in system settings"),
      button: textKey("Open system settings"),
      action: "settings",
    };
  }
  return {
    sub: status === "denied" ? textKey("Denied") : textKey("Not requested"),
    button: textKey("Allow"),
    action: "request",
  };
}

/** Single alerts can be chosen only where there are any. */
export const showCategories = (
  { push_enabled }: NotificationPreferences,
  permission: PushPermission | null,
): boolean => push_enabled !== false && permission?.status === "granted";
