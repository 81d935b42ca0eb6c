import { CommonActions, StackActions } from "@react-navigation/native";
import { viewing } from "@/common/navigation/viewing";
import { shellFeed } from "@/data/feed/shellFeed";
import { noticePreferences } from "@/data/notifications/noticePreferences";
import { timesTyped } from "@/design/kit/fields/typing";
import type { Services } from "@/services/services";
import { rootNavigation } from "../../navigation/rootNavigation";
import { INBOX, type NoticeTarget } from "../model/noticeTarget";
import { noticeBanners } from "./appBanner";
import { NoticeWatch } from "./noticeWatch";

const navigation = {
  /** The signed-in screens are there. */
  canOpen: () =>
    rootNavigation.isReady() && !!rootNavigation.getRootState()?.routeNames?.includes(INBOX.name),
  navigate({ name, params }: NoticeTarget) {
    if (name === "Chat" && viewing.getViewingRef() === `session:${params.sessionId}`) {
      // The chat is there already, beneath a panel of its own.
      return rootNavigation.dispatch(StackActions.popTo(name, params, { merge: true }));
    }
    // `navigate` would reuse an open form, and saving would write another schedule's words over this one.
    const isAnother =
      name === "ScheduleEdit" && viewing.getViewingRef() !== `schedule:${params?.scheduleId}`;
    const open = isAnother ? StackActions.push : CommonActions.navigate;
    rootNavigation.dispatch(open(name, params));
  },
  at: () =>
    [rootNavigation.getCurrentRoute()?.key, viewing.getViewingRef(), timesTyped()].join(" "),
};

/** The watch on this app's services, screens and banner. */
export const watchNotices = ({ api, platform, runtime, scope }: Services) =>
  new NoticeWatch({
    api,
    signedIn: platform.auth.signedIn,
    preferences: () => scope.get(noticePreferences).recent(),
    permission: platform.push.controller.permission,
    viewing,
    banners: noticeBanners,
    navigation,
    timers: runtime.scheduler,
    targetGone: () => void scope.peek(shellFeed)?.refreshProjects(),
  });
