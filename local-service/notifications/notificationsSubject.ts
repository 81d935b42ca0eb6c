import { defineOperations } from "../operation";
import type { Subject } from "../subject";
import { Notifications } from "./notifications";

const operations = defineOperations({
  "notify.ListNotifications": ({ notifications }, { user_id }) => ({
    unread_count: notifications.unread(user_id),
  }),
});

export const notificationsSubject: Subject<{ notifications: Notifications }> = {
  create: ({ sessions, hub }) => ({ notifications: new Notifications(sessions, hub) }),
  operations,
  start: ({ notifications, accounts }) =>
    notifications.follow(accounts.all.map(({ user_id }) => user_id)),
};
