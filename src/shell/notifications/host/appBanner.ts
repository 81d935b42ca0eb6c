import { createNoticeBanners, type NoticeBannerItem } from "../model/noticeBanners";

/** What the app's one banner shows. */
export const noticeBanners = createNoticeBanners({ hideMs: 6000 });

/** What a press on it does. Nothing while no host is there. */
export const bannerOpener = { open: (_items: readonly NoticeBannerItem[]): void => {} };
