/*
 * Checks the parameters of the `notify.*` calls and hands them to `notifications` or `pushes`,
 * which hold the state. Each handler works for the `user_id` of its caller, not for one named in
 * the parameters. Bad input throws before anything is changed.
 */
import type { NotificationPreferences } from "@/core/contract/notify";
import { ApnsEnvironmentValues, PushPlatformValues } from "@/core/contract/values/notifications";
import { defineOperations } from "../operation";
import { flag, invalid, list, oneOf, optionalText, requiredText, wholeNumber } from "../params";

const PAGE = 30;
const LONGEST_DEVICE_NAME = 64;

export const notificationOperations = defineOperations({
  "notify.ListNotifications": ({ notifications }, { user_id }, params) => {
    const all = notifications.of(user_id);
    // The place is looked up among all notices, so that new ones and read ones don't shift it.
    const cursor = optionalText(params, "cursor");
    // Without a cursor this is -1, so the slice below starts at the newest notice.
    const last = all.findIndex(({ notification_id }) => notification_id === cursor);
    if (cursor && last < 0) throw invalid(params, "cursor");
    // Filters after the cut, so a cursor whose notice has been read since still marks its place.
    const rest = all
      .slice(last + 1)
      .filter(({ read_at }) => !flag(params, "unread_only") || !read_at);
    const items = rest.slice(0, wholeNumber(params, "limit", PAGE, 1));
    // The last item's id, given just when more follow: 62 notices in pages of 30 come as 30, 30
    // and 2, and the third page has no cursor.
    const next_cursor = rest.length > items.length ? items.at(-1)?.notification_id : undefined;
    return { items, unread_count: notifications.unread(user_id).length, page: { next_cursor } };
  },

  "notify.MarkRead": ({ notifications }, { user_id }, params) => {
    const all = flag(params, "all");
    // Entries that aren't strings are dropped, so a list of nothing else is refused like an empty
    // one.
    const ids = list(params, "notification_ids").filter((id) => typeof id === "string");
    if (!all && ids.length === 0) throw invalid(params, "notification_ids");
    // `all` wins over any ids that came with it.
    const which = all ? { all } : { notification_ids: ids };
    return { unread_count: notifications.markRead(user_id, which) };
  },

  "notify.GetNotificationPreferences": ({ notifications }, { user_id }) =>
    notifications.preferences(user_id),

  "notify.UpdateNotificationPreferences": ({ notifications }, { user_id }, params) => {
    const names = ["push_enabled", "needs_attention", "task_completed", "task_failed"] as const;
    // Collected first and applied at the end, so one bad value leaves every switch as it was.
    // Names left out keep their setting.
    const changed: NotificationPreferences = {};
    for (const name of names) {
      const value = params[name];
      if (value === undefined) continue;
      if (typeof value !== "boolean") throw invalid(params, name);
      changed[name] = value;
    }
    return notifications.prefer(user_id, changed);
  },

  "notify.RegisterPushDevice": ({ pushes }, { user_id }, params, { appOrigin }) => {
    const apns_token = requiredText(params, "apns_token");
    // Lowercase hex digits only, 64 to 200 of them.
    if (!/^[0-9a-f]{64,200}$/.test(apns_token)) throw invalid(params, "apns_token");
    const device_name = optionalText(params, "device_name");
    if (device_name && device_name.length > LONGEST_DEVICE_NAME) {
      throw invalid(params, "device_name");
    }
    // The arguments are evaluated before the call, so a parameter refused among them registers
    // nothing.
    pushes.register({
      userId: user_id,
      appOrigin,
      platform: oneOf(params, "platform", PushPlatformValues),
      client_device_id: requiredText(params, "client_device_id"),
      apns_token,
      bundle_id: requiredText(params, "bundle_id"),
      environment: oneOf(params, "environment", ApnsEnvironmentValues),
      device_name,
      app_version: optionalText(params, "app_version"),
      locale: optionalText(params, "locale"),
    });
  },

  "notify.UnregisterPushDevice": ({ pushes }, { user_id }, params) => {
    const client_device_id = requiredText(params, "client_device_id");
    pushes.unregister({ userId: user_id, client_device_id });
  },
});
