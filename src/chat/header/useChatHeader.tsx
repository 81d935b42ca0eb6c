import { useContext, useLayoutEffect } from "react";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useNavigation } from "@/common/navigation/useNavigation";
import type { HarnessCapabilities } from "@/core/contract/catalog";
import { useUnreadNotices } from "@/data/notifications/useUnreadNotices";
import { layerRegistry, ScreenRootContext, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { HeaderIcon } from "../parts/HeaderIcon";
import { SessionTitle } from "./SessionTitle";

/** Sets the chat's header: the menu button, the session's title and the button for its panel. */
export function useChatHeader(
  { key, params: { sessionId } }: ScreenProps<"Chat">["route"],
  title: string,
  caps: HarnessCapabilities | undefined,
): void {
  const navigation = useNavigation();
  const { color } = useTheme();
  const root = useContext(ScreenRootContext);
  useLayoutEffect(() => {
    navigation.setOptions({
      title,
      headerTitle: () => (
        // The header lies outside of the screen, and so does what the screen tells its views.
        <ScreenRootContext value={root}>
          <SessionTitle key={sessionId} sessionId={sessionId} title={title} caps={caps} />
        </ScreenRootContext>
      ),
      headerTitleAlign: "center",
      headerTransparent: false,
      headerStyle: { backgroundColor: color.canvas },
      // Above a sheet an iPhone needs the place for the way back, which the navigator has put there.
      ...(!layerRegistry.isPresented(key) && { headerLeft: () => <MenuButton /> }),
      headerRight: () => <PanelButton sessionId={sessionId} />,
    });
  }, [navigation, key, sessionId, title, caps, color.canvas, root]);
}

function MenuButton() {
  const { t } = useT();
  const navigation = useNavigation();
  const { count: unread } = useUnreadNotices();
  return (
    <HeaderIcon
      icon="sidebar"
      label={t("Menu")}
      badge={unread ? t("Unread notifications") : ""}
      onPress={() => navigation.navigate("Drawer")}
    />
  );
}

function PanelButton({ sessionId }: { sessionId: string }) {
  const { t } = useT();
  const navigation = useNavigation();
  return (
    <HeaderIcon
      icon="client-summary"
      label={t("Task summary")}
      onPress={() => navigation.navigate("ChatPanel", { sessionId })}
    />
  );
}
