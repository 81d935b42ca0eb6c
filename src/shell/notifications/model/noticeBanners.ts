import { createStore } from "zustand/vanilla";
import type { Scheduler, TimerHandle } from "@/core/ports";
import type { PushEvent } from "@/services/platform/push/pushPort";
import { platformScheduler } from "@/services/platform/scheduler";
import type { IncomingNotice } from "./noticeLedger";
import { isReadBy, type ReadMarks } from "./noticeList";
import { INBOX, inboxTarget, type NoticeTarget } from "./noticeTarget";

export type NoticeBannerItem = {
  id: string;
  title: string;
  body?: string;
  /** What it is about. */
  ref?: string;
  target: NoticeTarget | null;
  /** A push that names no notification: there is nothing to mark read. */
  pushOnly?: true;
};

type BannerOptions = {
  /** Finished tasks that follow each other within this time show as one banner. */
  batchMs?: number;
  /** 0 for a banner that stays until something takes it away. */
  hideMs?: number;
  /** Is told when the banner reads something new, once, however often that is drawn. */
  onNews?: (items: readonly NoticeBannerItem[]) => void;
  timers?: Pick<Scheduler, "setTimeout" | "clearTimeout">;
};

export type NoticeBanners = {
  /** What the banner tells of; the same list until that changes. */
  get(): readonly NoticeBannerItem[];
  subscribe(listener: () => void): () => void;
  receive(item: NoticeBannerItem, category: string): void;
  /** Says more of a notice that is already told of; nothing if it isn't. */
  complete(item: NoticeBannerItem): void;
  dismiss(): void;
  /** Takes away what has been read elsewhere. */
  drop(read: ReadMarks): void;
  clear(): void;
};

const NONE: readonly NoticeBannerItem[] = [];

/**
 * Holds what the banner shows. What has finished waits a moment for others, all else shows at once, and
 * whatever comes takes the place of what stands there. Notices stay in the inbox.
 */
export function createNoticeBanners({
  batchMs = 800,
  hideMs = 0,
  onNews = () => {},
  timers = platformScheduler,
}: BannerOptions = {}): NoticeBanners {
  const shown = createStore(() => NONE);
  let batch = NONE;
  let batching: TimerHandle;
  let hiding: TimerHandle;

  const show = (items: readonly NoticeBannerItem[]) => {
    timers.clearTimeout(hiding);
    if (hideMs > 0 && items.length > 0) hiding = timers.setTimeout(() => show(NONE), hideMs);
    shown.setState(items.length > 0 ? items : NONE, true);
  };
  const tell = (items: readonly NoticeBannerItem[]) => {
    show(items);
    onNews(items);
  };
  const collect = (items: readonly NoticeBannerItem[]) => {
    batch = items;
    timers.clearTimeout(batching);
    if (items.length > 0) batching = timers.setTimeout(flush, batchMs);
  };
  const flush = () => {
    const items = batch;
    batch = NONE;
    tell(items);
  };

  return {
    get: shown.getState,
    subscribe: (listener) => shown.subscribe(() => listener()),
    receive(item, category) {
      if (category === "task_completed") collect([...batch, item]);
      else tell([item]);
    },
    complete(item) {
      const isSame = ({ id }: NoticeBannerItem) => id === item.id;
      const completed = (one: NoticeBannerItem) => (isSame(one) ? item : one);
      batch = batch.map(completed);
      if (!shown.getState().some(isSame)) return;
      const items = shown.getState().map(completed);
      shown.setState(items, true);
      // Only now it reads what has happened. Several read the same as before.
      if (items.length === 1) onNews(items);
    },
    dismiss: () => show(NONE),
    drop(read) {
      const isRead = isReadBy(read);
      const stays = ({ id, ref }: NoticeBannerItem) => !isRead(id, ref);
      batch = batch.filter(stays);
      if (batch.length === 0) timers.clearTimeout(batching);
      const items = shown.getState();
      if (!items.every(stays)) show(items.filter(stays));
    },
    clear() {
      collect(NONE);
      show(NONE);
    },
  };
}

/** What a banner reads. */
export function bannerWords(
  items: readonly NoticeBannerItem[],
  t: (text: string) => string,
): Pick<NoticeBannerItem, "title" | "body"> {
  const [first, ...others] = items;
  if (first && others.length === 0) return first;
  return {
    title: t("Multiple task updates"),
    body: `${items.length} · ${t("View notifications")}`,
  };
}

/** What pressing a banner marks as read. */
export const bannerReadIds = (items: readonly NoticeBannerItem[]): string[] =>
  items.filter((item) => !item.pushOnly).map((item) => item.id);

/** Where pressing a banner leads. */
export function bannerTarget(items: readonly NoticeBannerItem[]): NoticeTarget | null {
  const [first] = items;
  if (!first) return null;
  return (items.length === 1 && first.target) || INBOX;
}

type PushNotice = IncomingNotice & { pushOnly?: true };

/** A received push as the ledger takes it. */
export function pushNotice({ id, payload }: PushEvent): PushNotice {
  const { notification_id, kind, ref, category } = payload;
  return {
    notification_id: notification_id ?? id,
    kind,
    ref,
    category,
    ...(!notification_id && { pushOnly: true }),
  };
}

/** The banner of a received push; `view` says what a press does where only a count is known. */
export function pushBannerItem(push: PushEvent, fallback: string, view: string): NoticeBannerItem {
  const { payload, title } = push;
  const { notification_id, ref, pushOnly } = pushNotice(push);
  return {
    id: notification_id,
    ref,
    title: title ?? fallback,
    body: !payload.ref && payload.count ? `${payload.count} · ${view}` : undefined,
    target: inboxTarget(payload),
    ...(pushOnly && { pushOnly }),
  };
}
