import type { ViewingRef } from "@/common/navigation/viewing";
import type { Notice, NotificationPreferences } from "@/core/contract/notify";
import { ownValue } from "@/core/ownValue";
import type { PushPermission } from "@/services/platform/push/pushPort";
import { noticeCategory } from "./noticeKinds";
import { normalizeRef } from "./noticeTarget";

export type NoticePrefs = Required<NotificationPreferences>;

/** A switch that the service doesn't name is on. */
export const toNoticePrefs = (prefs: NotificationPreferences | undefined): NoticePrefs => ({
  push_enabled: prefs?.push_enabled ?? true,
  needs_attention: prefs?.needs_attention ?? true,
  task_completed: prefs?.task_completed ?? true,
  task_failed: prefs?.task_failed ?? true,
});

/** What holds while the service can't be asked. */
export const DEFAULT_NOTICE_PREFS = toNoticePrefs(undefined);

export const noticePermission = (permission: PushPermission | null): PushPermission["status"] =>
  permission?.status ?? "undetermined";

/** What the user looks at. */
export type Sight = {
  /** The app is in front. */
  foreground: boolean;
  /** The session whose chat is on screen while the app is in front. */
  viewingSessionId: string | null;
  viewingRef: ViewingRef | undefined;
};

/** What decides whether a notice deserves a banner. */
export type NoticeView = Sight & {
  prefs: NoticePrefs;
  permission: PushPermission["status"];
};

/** As much of a notice as the decision needs; a push has no more. */
export type IncomingNotice = Pick<Notice, "notification_id" | "kind" | "ref" | "category">;

export type NoticeDecision = {
  /** False for one that was there before. */
  record: boolean;
  banner: boolean;
  category?: string;
};

type Options = { historical?: boolean };

/** Whether the user is looking at what the notice is about. */
export function isViewingNotice({ ref }: Pick<Notice, "ref">, view: Sight): boolean {
  if (!view.foreground || !ref) return false;
  const about = normalizeRef(ref);
  if (about.startsWith("session:")) {
    return !!view.viewingSessionId && about === `session:${view.viewingSessionId}`;
  }
  const { viewingRef } = view;
  return !!viewingRef && !viewingRef.startsWith("session:") && normalizeRef(viewingRef) === about;
}

export function decideNotice(
  notice: IncomingNotice,
  view: NoticeView,
  { historical = false }: Options = {},
): NoticeDecision {
  const { prefs, permission } = view;
  const category = noticeCategory(notice.kind) ?? notice.category;
  const { push_enabled, ...switches } = prefs;
  const banner =
    !historical &&
    push_enabled &&
    permission === "granted" &&
    ownValue(switches, category ?? "") === true &&
    !isViewingNotice(notice, view);
  return { record: true, banner, category };
}

export type NoticeLedger = {
  receive(notice: IncomingNotice, view: NoticeView, options?: Options): NoticeDecision;
  clear(): void;
};

/** Remembers the latest notices, so that one told by both socket and push counts once. */
export function createNoticeLedger(size = 500): NoticeLedger {
  const seen = new Set<string>();
  return {
    receive(notice, view, options) {
      const decision = decideNotice(notice, view, options);
      if (seen.has(notice.notification_id)) return { ...decision, record: false, banner: false };
      seen.add(notice.notification_id);
      const [oldest] = seen;
      if (seen.size > size && oldest !== undefined) seen.delete(oldest);
      return decision;
    },
    clear: () => seen.clear(),
  };
}
