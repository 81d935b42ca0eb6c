import {
  type Empty,
  type Entries,
  entry,
  type Open,
  once,
  type Page,
  patient,
  urgent,
} from "./entry";
import type {
  ApnsEnvironmentValues,
  NotificationKindValues,
  PushCategoryValues,
  PushPlatformValues,
} from "./values/notifications";

/** One thing that happened while the user may have been away. "notify.created" brings one too. */
export type Notice = {
  notification_id: string;
  kind?: Open<typeof NotificationKindValues>;
  /** What it is about, as "session:" and an id. A session's bare id occurs too. */
  ref?: string;
  category?: Open<typeof PushCategoryValues>;
  title: string;
  summary: string;
  title_en?: string;
  summary_en?: string;
  created_at: string;
  /** Absent while unread. */
  read_at?: string;
  /** Of a conflict between copies. */
  project_id?: string;
};

/** Payload of "notify.read": which notices have been read, by their ids, by what they are about, or all. */
export type NoticesRead = {
  notification_ids?: readonly string[];
  ref?: string;
  all?: boolean;
  read_at: string;
  /** How many are left. */
  unread_count?: number;
};

/** What the user wants to be alerted of. The notices themselves are kept either way. */
export type NotificationPreferences = {
  push_enabled?: boolean;
  needs_attention?: boolean;
  task_completed?: boolean;
  task_failed?: boolean;
};

export type RegisterPushDeviceRequest = {
  platform: (typeof PushPlatformValues)[number];
  client_device_id: string;
  apns_token: string;
  bundle_id: string;
  environment: (typeof ApnsEnvironmentValues)[number];
  device_name?: string;
  app_version?: string;
  locale?: string;
};

export type UnregisterPushDeviceRequest = { client_device_id: string };

export const notifyCalls = {
  "notify.GetNotificationPreferences": entry<{ params: Empty; reply: NotificationPreferences }>(),
  /** Newest first. The count is that of all unread ones, whatever was asked for. */
  "notify.ListNotifications": urgent(
    entry<{
      params: { unread_only?: boolean } & Page;
      reply: {
        items?: readonly Notice[];
        unread_count?: number;
        page?: { next_cursor?: string };
      };
    }>(),
  ),
  /** “All” means those that there are by then. Only a call that names them may go again. */
  "notify.MarkRead": once<{
    params: { notification_ids?: readonly string[]; all?: boolean };
    reply: { unread_count?: number };
  }>(),
  "notify.RegisterPushDevice": patient<{ params: RegisterPushDeviceRequest; reply: Empty }>(),
  "notify.UnregisterPushDevice": patient<{
    params: UnregisterPushDeviceRequest;
    reply: Empty;
  }>(),
  /** Settings that aren't named stay as they are; the reply has them all. */
  "notify.UpdateNotificationPreferences": once<{
    params: NotificationPreferences;
    reply: NotificationPreferences;
  }>(),
} satisfies Entries;
