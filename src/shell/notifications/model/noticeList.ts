import type { Notice, NoticesRead } from "@/core/contract/notify";
import { fieldsOf, textOf } from "@/core/contract/outsideData";
import { textKey } from "@/i18n/textKey";
import { normalizeRef } from "./noticeTarget";

export type InboxFilter = "all" | "unread";

/** A notice as a live event or a page carries it; nothing without an id. Events keep their nulls. */
export function noticeOf(value: unknown): Notice | undefined {
  const fields = fieldsOf(value);
  const notification_id = textOf(fields.notification_id);
  if (!notification_id) return undefined;
  return {
    notification_id,
    kind: textOf(fields.kind),
    ref: textOf(fields.ref),
    category: textOf(fields.category),
    title: textOf(fields.title) ?? "",
    summary: textOf(fields.summary) ?? "",
    title_en: textOf(fields.title_en),
    summary_en: textOf(fields.summary_en),
    created_at: textOf(fields.created_at) ?? "",
    read_at: textOf(fields.read_at),
    project_id: textOf(fields.project_id),
  };
}

/** The payload of "notify.read". One that names no time was read `now`. */
export function noticesReadOf(payload: unknown, now: string): NoticesRead {
  const { notification_ids, ref, all, read_at, unread_count } = fieldsOf(payload);
  return {
    notification_ids: Array.isArray(notification_ids) ? notification_ids : undefined,
    ref: textOf(ref),
    all: all === true,
    read_at: textOf(read_at) ?? now,
    unread_count: typeof unread_count === "number" ? unread_count : undefined,
  };
}

/** Which notices have been read: some by their ids, those about one thing, or all. */
export type ReadMarks = Pick<NoticesRead, "notification_ids" | "ref" | "all">;

/** Tells of a notice, by its id and by what it is about, whether it is among those that were read. */
export function isReadBy({ notification_ids, ref, all }: ReadMarks) {
  const ids = new Set(notification_ids);
  return (id: string, about: string | undefined): boolean =>
    all === true || ids.has(id) || (!!ref && !!about && normalizeRef(about) === normalizeRef(ref));
}

/** The notices after some have been read; the same list if that changes none. */
export function applyRead(notices: readonly Notice[], event: NoticesRead): readonly Notice[] {
  const isRead = isReadBy(event);
  const isMeant = ({ notification_id, ref, read_at }: Notice) =>
    !read_at && isRead(notification_id, ref);
  if (!notices.some(isMeant)) return notices;
  return notices.map((notice) =>
    isMeant(notice) ? { ...notice, read_at: event.read_at } : notice,
  );
}

/** One list, newest first. What comes in replaces what has the same id. */
export function mergeNotices(
  current: readonly Notice[],
  incoming: readonly Notice[],
): readonly Notice[] {
  const byId = new Map([...current, ...incoming].map((notice) => [notice.notification_id, notice]));
  return [...byId.values()].sort(
    (a, b) =>
      descending(a.created_at, b.created_at) || descending(a.notification_id, b.notification_id),
  );
}

/** Compares texts by their characters, which is right for times in ISO 8601 and for ids. */
function descending(a: string, b: string): number {
  if (a === b) return 0;
  return a < b ? 1 : -1;
}

export function noticeText(notice: Notice, english: boolean): { title: string; body: string } {
  const { title, summary, title_en, summary_en } = notice;
  if (!english) return { title, body: summary };
  return { title: title_en || title, body: summary_en || summary };
}

export const inboxEmptyKey = (filter: InboxFilter): string =>
  filter === "unread" ? textKey("No unread notifications") : textKey("No notifications yet");
