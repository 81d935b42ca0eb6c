import { CommonActions } from "@react-navigation/native";
import { viewing } from "@/common/navigation/viewing";
import { shellFeed } from "@/data/feed/shellFeed";
import { noticePreferences } from "@/data/notifications/noticePreferences";
import { NEW_SESSION } from "@/services/remembered/draftKeeper";
import { drafts } from "@/services/remembered/drafts";
import type { Services } from "@/services/services";
import { rootNavigation } from "../../navigation/rootNavigation";
import { INBOX, type NoticeTarget } from "../model/noticeTarget";
import { noticeBanners } from "./appBanner";
import { NoticeWatch } from "./noticeWatch";

const screens = {
  /** The signed-in screens are there. */
  canOpen: () =>
    rootNavigation.isReady() && !!rootNavigation.getRootState()?.routeNames?.includes(INBOX.name),
  navigate({ name, params }: NoticeTarget) {
    rootNavigation.dispatch(CommonActions.navigate(name, params));
  },
};

/** The watch on this app's services, screens and banner. */
export function watchNotices({ api, platform, runtime, scope }: Services): NoticeWatch {
  /** The screen, and what has been written there. */
  const at = () => {
    const { key, name } = rootNavigation.getCurrentRoute() ?? {};
    const ref = viewing.getViewingRef();
    const draft = name === "NewSession" ? NEW_SESSION : ref?.replace(/^session:/, "");
    return JSON.stringify([key, ref, draft && scope.peek(drafts)?.get(draft)]);
  };
  return new NoticeWatch({
    api,
    signedIn: platform.auth.signedIn,
    preferences: () => scope.get(noticePreferences).recent(),
    permission: platform.push.controller.permission,
    viewing,
    banners: noticeBanners,
    navigation: { ...screens, at },
    timers: runtime.scheduler,
    targetGone: () => void scope.peek(shellFeed)?.refreshProjects(),
  });
}
