import { useState } from "react";
import { useForeground } from "@/common/load/useForeground";
import { useLatest } from "@/common/load/useLatest";
import { useLoadFor } from "@/common/load/useLoadFor";
import { useReconnected } from "@/common/load/useReconnected";
import { useUserEvent } from "@/common/load/useUserEvent";
import { showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { type InboxFilter, noticeOf, noticesReadOf } from "../model/noticeList";
import { CrossingChanges } from "./crossingChanges";
import {
  type InboxData,
  inboxPage,
  withNotice,
  withoutRead,
  withPage,
  withRead,
} from "./inboxData";

const PAGE_SIZE = 30;

const now = () => new Date().toISOString();

/** The notices of one filter, kept live. Marks show at once, and go again if the service refuses. */
export function useInbox(filter: InboxFilter) {
  const { api } = useServices();
  const { errText } = useT();
  const [crossing] = useState(() => new CrossingChanges<InboxData>());
  const [continuing, setContinuing] = useState<string>();

  const fetchPage = async (cursor?: string) => {
    const unread_only = filter === "unread" || undefined;
    const params = { unread_only, limit: PAGE_SIZE, cursor };
    return inboxPage(await api.call("notify.ListNotifications", params));
  };
  /** As many pages as are shown: the reader of a later one would else lose it to each reload. */
  const fetchShown = async () => {
    let found = await fetchPage();
    while (found.cursor && found.items.length < (latest.current?.items.length ?? 0)) {
      found = withPage(found, found.cursor, await fetchPage(found.cursor));
    }
    return found;
  };
  const { data, error, loading, reload, setData } = useLoadFor(filter, () =>
    crossing.over(fetchShown),
  );
  const latest = useLatest(data);
  const latestReload = useLatest(reload);
  useForeground(reload);
  useReconnected(reload);

  const change = (make: (data: InboxData) => InboxData) => {
    crossing.add(make);
    setData((held) => held && make(held));
  };
  useUserEvent(["notify.created", "notify.read"], ({ type, payload }) => {
    const notice = noticeOf(payload);
    if (type === "notify.read") change((held) => withRead(held, noticesReadOf(payload, now())));
    else if (notice) change((held) => withNotice(held, notice));
  });

  /** Says whether it worked. */
  const markRead = async (which: { all: true } | { notification_ids: string[] }) => {
    const event = { ...which, read_at: now() };
    const mark = (held: InboxData) => withRead(held, event);
    setData((held) => held && mark(held));
    try {
      const tell = () => api.call("notify.MarkRead", which, { retry: !("all" in which) });
      const { unread_count } = await crossing.telling(mark, tell);
      setData((held) => held && { ...held, unread: unread_count ?? 0 });
      return true;
    } catch (failure) {
      showToast(errText(failure));
      // Without a connection the true state can't be loaded yet.
      setData((held) => held && withoutRead(held, event.read_at));
      void latestReload.current();
      return false;
    }
  };

  const cursor = data?.cursor;
  const loadMore = async () => {
    if (!cursor || continuing === cursor) return;
    setContinuing(cursor);
    try {
      const page = await crossing.over(() => fetchPage(cursor));
      setData((held) => held && withPage(held, cursor, page));
    } catch (failure) {
      showToast(errText(failure));
    }
    // The other filter may have asked for its own page meanwhile.
    setContinuing((asked) => (asked === cursor ? undefined : asked));
  };

  return {
    data,
    failed: error !== undefined && !loading,
    reload,
    markRead,
    /** Only there while the service has more. */
    more: cursor ? { load: loadMore, loading: continuing === cursor } : undefined,
  };
}
