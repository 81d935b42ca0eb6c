import { useLayoutEffect } from "react";
import { useNavigation } from "@/common/navigation/useNavigation";
import type { HarnessCapabilities } from "@/core/contract/catalog";
import { useUnreadNotes } from "@/data/feed/useUnreadNotes";
import { useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { HeaderIcon } from "../parts/HeaderIcon";
import { SessionTitle } from "./SessionTitle";

/** Sets the chat's header: the menu button, the session's title and the button for its panel. */
export function useChatHeader(
  sessionId: string,
  title: string,
  caps: HarnessCapabilities | undefined,
): void {
  const navigation = useNavigation();
  const { color } = useTheme();
  useLayoutEffect(() => {
    navigation.setOptions({
      title,
      headerTitle: () => (
        <SessionTitle key={sessionId} sessionId={sessionId} title={title} caps={caps} />
      ),
      headerTitleAlign: "center",
      headerTransparent: false,
      headerStyle: { backgroundColor: color.canvas },
      headerLeft: () => <MenuButton />,
      // The same padding as on the left, or the title would be off centre. React Navigation reads
      // this option only in the browser.
      ...({ headerRightContainerStyle: { paddingEnd: 4 } } as object),
      headerRight: () => <PanelButton sessionId={sessionId} />,
    });
  }, [navigation, sessionId, title, caps, color.canvas]);
}

function MenuButton() {
  const { t } = useT();
  const navigation = useNavigation();
  const unread = useUnreadNotes();
  return (
    <HeaderIcon
      icon="sidebar"
      label={t("Menu")}
      badge={Boolean(unread)}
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
