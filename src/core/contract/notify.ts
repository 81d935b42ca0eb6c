import { type Entries, entry, type Page } from "./entry";

export const notifyCalls = {
  "notify.ListNotifications": entry<{ params: Page; reply: { unread_count?: number } }>(),
} satisfies Entries;
