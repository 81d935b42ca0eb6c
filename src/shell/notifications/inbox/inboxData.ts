import type { ReplyOf } from "@/core/contract/calls";
import type { Notice, NoticesRead } from "@/core/contract/notify";
import { applyRead, type InboxFilter, mergeNotices, noticeOf } from "../model/noticeList";

/** What the inbox knows of one filter's notices. */
export type InboxData = {
  items: readonly Notice[];
  /** Of all notices, also those that no page has brought yet. */
  unread?: number;
  /** Where the next page begins; none after the last. */
  cursor?: string;
};

export const inboxPage = (reply: ReplyOf<"notify.ListNotifications">): InboxData => ({
  items: (reply.items ?? []).flatMap((item) => noticeOf(item) ?? []),
  unread: reply.unread_count ?? 0,
  cursor: reply.page?.next_cursor || undefined,
});

/** A page takes its place only where it was asked for: the list may have begun anew meanwhile. */
export function withPage(data: InboxData, cursor: string, page: InboxData): InboxData {
  return data.cursor === cursor ? { ...page, items: mergeNotices(data.items, page.items) } : data;
}

export function withNotice(data: InboxData, notice: Notice): InboxData {
  const isListed = data.items.some((one) => one.notification_id === notice.notification_id);
  const unread = isListed || notice.read_at ? data.unread : (data.unread ?? 0) + 1;
  return { ...data, items: mergeNotices(data.items, [notice]), unread };
}

/** The service's count holds; where it names none, the rows that were unread until now are gone from it. */
export function withRead(data: InboxData, event: NoticesRead): InboxData {
  const items = applyRead(data.items, event);
  const marked = items.filter((notice, index) => notice !== data.items[index]).length;
  const left = event.all ? 0 : Math.max(0, (data.unread ?? 0) - marked);
  return { ...data, items, unread: event.unread_count ?? left };
}

/** Takes back what `withRead` marked with this time. */
export function withoutRead(data: InboxData, readAt: string): InboxData {
  const marked = data.items.filter(({ read_at }) => read_at === readAt).length;
  const items = data.items.map((notice) =>
    notice.read_at === readAt ? { ...notice, read_at: undefined } : notice,
  );
  return { ...data, items, unread: (data.unread ?? 0) + marked };
}

export const shownNotices = ({ items }: InboxData, filter: InboxFilter): readonly Notice[] =>
  filter === "unread" ? items.filter((notice) => !notice.read_at) : items;
