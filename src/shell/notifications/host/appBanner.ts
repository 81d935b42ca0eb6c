import { announceAlert } from "@/design/layers/announceAlert";
import { t } from "@/i18n/t";
import { bannerWords, createNoticeBanners, type NoticeBannerItem } from "../model/noticeBanners";

/** What the app's one banner shows. */
export const noticeBanners = createNoticeBanners({
  hideMs: 6000,
  onNews(items) {
    const { title, body } = bannerWords(items, t);
    announceAlert(body ? `${title}\n${body}` : title);
  },
});

/** What a press on it does. Nothing while no host is there. */
export const bannerOpener = { open: (_items: readonly NoticeBannerItem[]): void => {} };
