import { useEffect, useState, useSyncExternalStore } from "react";
import { useStore } from "zustand";
import { useForeground } from "@/common/load/useForeground";
import { useUserEvent } from "@/common/load/useUserEvent";
import { viewing } from "@/common/navigation/viewing";
import { unreadNotices } from "@/data/notifications/unreadNotices";
import { layerRegistry } from "@/design";
import { usePushBadge, usePushOpen, usePushReceived } from "@/services/platform/push/usePush";
import { useSignedIn } from "@/services/signin/useSignedIn";
import { useServices, useSignedInService } from "@/services/useServices";
import { rootNavigation } from "../../navigation/rootNavigation";
import { bannerOpener, noticeBanners } from "./appBanner";
import { NoticeBanner } from "./NoticeBanner";
import { watchNotices } from "./watchNotices";

/**
 * Joins the notices of the signed-in user to the app: banners over whatever is on screen, the badge at
 * its icon, and the way to what a pressed notification is about. It stands once beside the navigator and
 * draws nothing itself.
 */
export function NoticeHost() {
  const services = useServices();
  const { auth } = services.platform;
  const [watch] = useState(() => watchNotices(services));
  const unread = useSignedInService(unreadNotices);
  const signedIn = useSignedIn();

  useEffect(() => {
    bannerOpener.open = (items) => watch.bannerPressed(items);
    const ends = [
      auth.onChange((signedIn) => watch.signInChanged(signedIn)),
      viewing.subscribeViewingSession(watch.chatChanged),
      rootNavigation.addListener("ready", watch.screensChanged),
      rootNavigation.addListener("state", watch.screensChanged),
      layerRegistry.registerLayerOverlay("workspace.notice-banner", NoticeBannerOverlay),
    ];
    return () => {
      for (const end of ends) end();
      bannerOpener.open = () => {};
      watch.dispose();
    };
  }, [watch, auth]);

  useEffect(() => {
    if (signedIn) void unread.refresh();
  }, [unread, signedIn]);
  useForeground(() => {
    if (signedIn) void unread.refresh();
  });
  useUserEvent(["notify.created", "notify.read"], (event) => watch.hear(event));
  usePushReceived((push) => void watch.pushReceived(push));
  usePushOpen((push) => watch.pushOpened(push));
  usePushBadge(useStore(unread.store));
  return null;
}

/** The banner, in the layer that is on top. */
function NoticeBannerOverlay({ layer }: { layer: "root" | "screen" }) {
  const items = useSyncExternalStore(noticeBanners.subscribe, noticeBanners.get);
  return (
    <NoticeBanner
      items={items}
      layer={layer}
      onOpen={() => bannerOpener.open(items)}
      onDismiss={noticeBanners.dismiss}
    />
  );
}
