import type { viewing } from "@/common/navigation/viewing";
import type { ApiClient } from "@/core/api/apiClient";
import type { RealtimeEvent } from "@/core/contract/frames";
import type { NotificationPreferences } from "@/core/contract/notify";
import type { Scheduler } from "@/core/ports";
import { getLocale } from "@/i18n/locale";
import { t } from "@/i18n/t";
import type { PushEvent, PushPermission } from "@/services/platform/push/pushPort";
import { createDeferredOpen } from "../model/deferredOpen";
import {
  bannerReadIds,
  bannerTarget,
  type NoticeBannerItem,
  type NoticeBanners,
  pushBannerItem,
  pushNotice,
} from "../model/noticeBanners";
import {
  createNoticeLedger,
  DEFAULT_NOTICE_PREFS,
  isViewingNotice,
  type NoticeView,
  noticePermission,
  type Sight,
  toNoticePrefs,
} from "../model/noticeLedger";
import { noticeOf, noticesReadOf, noticeText } from "../model/noticeList";
import {
  inboxTarget,
  type NoticeTarget,
  openNoticeTarget,
  pushTarget,
} from "../model/noticeTarget";

export type NoticePorts = {
  api: ApiClient;
  signedIn(): boolean;
  /** What the signed-in user wants to be alerted of. */
  preferences(): Promise<NotificationPreferences>;
  permission(): PushPermission | null;
  viewing: Pick<typeof viewing, "isAppActive" | "getViewingSessionId" | "getViewingRef">;
  banners: NoticeBanners;
  navigation: {
    canOpen(): boolean;
    navigate(target: NoticeTarget): void;
    /** What the user is at: another text once they have gone elsewhere, or written something. */
    at(): string;
  };
  timers: Pick<Scheduler, "setTimeout" | "clearTimeout">;
  /** What a pressed notice is about was deleted. */
  targetGone?(): void;
};

/** Something that was pressed, and what the banner reads that leads there. */
type Pressed = { target: NoticeTarget; banner: NoticeBannerItem | undefined };

/**
 * Follows what the service tells the signed-in user: decides which notices deserve a banner, and opens
 * what the user presses. It does nothing for one user that another has caused.
 */
export class NoticeWatch {
  private readonly ledger = createNoticeLedger();
  private readonly opener;
  /** The latest that opens. Another one takes its place, and a sign-in or sign-out ends it. */
  private opening?: Pressed;
  /** Rises with each sign-in and sign-out: what began before it is dropped. */
  private signIn = 0;

  constructor(private readonly ports: NoticePorts) {
    this.opener = createDeferredOpen(
      () => ports.signedIn() && ports.navigation.canOpen(),
      (pressed: Pressed) => this.follow(pressed),
    );
  }

  signInChanged(signedIn: boolean): void {
    this.signIn += 1;
    this.opening = undefined;
    this.ledger.clear();
    this.ports.banners.clear();
    if (!signedIn) this.opener.clear();
  }

  /** A user event of the live connection. */
  hear({ type, payload }: Pick<RealtimeEvent, "type" | "payload">): void {
    if (type === "notify.read") this.ports.banners.drop(noticesReadOf(payload, ""));
    if (type === "notify.created") void this.noticeCreated(payload);
  }

  async pushReceived(push: PushEvent): Promise<void> {
    const view = await this.view();
    if (!view) return;
    // The system hands over only what comes while the app is in front.
    const { banner, category } = this.ledger.receive(pushNotice(push), {
      ...view,
      foreground: true,
    });
    if (!banner || !category) return;
    this.ports.banners.receive(this.bannerOf(push), category);
  }

  pushOpened(push: PushEvent): void {
    const { payload } = push;
    const { notification_id: id } = payload;
    if (id) {
      this.ports.banners.drop({ notification_ids: [id] });
      this.markRead([id]);
    }
    this.opener.open({ target: pushTarget(payload), banner: this.bannerOf(push) });
  }

  bannerPressed(items: readonly NoticeBannerItem[]): void {
    const target = bannerTarget(items);
    this.ports.banners.dismiss();
    this.markRead(bannerReadIds(items));
    if (target) this.opener.open({ target, banner: items[0] });
  }

  /** For whenever another chat is on screen: it shows what a banner about it tells. */
  chatChanged = (): void => {
    const id = this.ports.viewing.getViewingSessionId();
    if (id) this.ports.banners.drop({ ref: `session:${id}` });
  };

  /** For whenever screens may have come that a held target waits for. */
  screensChanged = (): void => this.opener.flush();

  dispose(): void {
    this.signIn += 1;
    this.opening = undefined;
    this.ports.banners.clear();
  }

  /**
   * On a slow line the target opens only after a while. Nobody is taken away from what they have begun
   * by then: the banner comes back in its place, unless they have gone to the target themselves. It comes
   * without its notice's id, which the press has marked as read: that would take it away again.
   */
  private follow(pressed: Pressed): void {
    const { api, navigation, timers, banners, targetGone } = this.ports;
    const at = navigation.at();
    this.opening = pressed;
    void openNoticeTarget(pressed.target, {
      api,
      timers,
      isWanted: () => pressed === this.opening,
      gone: targetGone,
      navigate: (target) => {
        if (navigation.at() === at) return navigation.navigate(target);
        const { title = "", body, ref } = pressed.banner ?? {};
        if (isViewingNotice({ ref }, this.sight())) return;
        banners.receive({ id: "", ref, title, body, target, pushOnly: true }, "needs_attention");
      },
    });
  }

  private bannerOf(push: PushEvent): NoticeBannerItem {
    return pushBannerItem(push, t("Notifications"), t("View notifications"));
  }

  private async noticeCreated(payload: unknown): Promise<void> {
    const notice = noticeOf(payload);
    if (!notice || notice.read_at) return;
    const view = await this.view();
    if (!view) return;
    const { record, banner, category } = this.ledger.receive(notice, view);
    const { title, body } = noticeText(notice, getLocale() === "en");
    const { notification_id: id, ref } = notice;
    const item = { id, title, body, ref, target: inboxTarget(notice) };
    // The push of the same notice came first. It says neither what has happened nor in which project,
    // so the banner is completed now.
    if (!record) this.ports.banners.complete(item);
    else if (banner && category && view.foreground) this.ports.banners.receive(item, category);
  }

  /**
   * What the ledger needs to know to decide whether a notice gets a banner: the user's preferences and
   * what is on screen. Undefined if somebody else has signed in while the preferences were loading.
   */
  private async view(): Promise<NoticeView | undefined> {
    const { signIn } = this;
    const { preferences, permission } = this.ports;
    const prefs = await preferences().then(toNoticePrefs, () => DEFAULT_NOTICE_PREFS);
    if (signIn !== this.signIn) return undefined;
    return { prefs, permission: noticePermission(permission()), ...this.sight() };
  }

  private sight(): Sight {
    const { viewing } = this.ports;
    return {
      foreground: viewing.isAppActive(),
      viewingSessionId: viewing.getViewingSessionId(),
      viewingRef: viewing.getViewingRef(),
    };
  }

  private markRead(ids: readonly string[]): void {
    if (ids.length === 0) return;
    // A pressed push wakes the app, and an iPhone often loses the first write after that.
    const again = { retry: true };
    this.ports.api.call("notify.MarkRead", { notification_ids: ids }, again).catch(() => {});
  }
}
