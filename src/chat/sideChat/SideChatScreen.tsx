/*
 * Shows the side chat of one session as a sheet, and moves a draft passed in the route into the
 * sideDrafts store that the message box reads.
 */
import { useLayoutEffect } from "react";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { useNavigation } from "@/common/navigation/useNavigation";
import { SheetPage } from "@/common/views/SheetPage";
import { useT } from "@/i18n/useT";
import { useSignedInService } from "@/services/useServices";
import { SideChatView } from "./SideChatView";
import { sideDrafts } from "./sideDrafts";

export function SideChatScreen({ route }: ScreenProps<"SideChat">) {
  const { sessionId, draft } = route.params;
  const { t } = useT();
  const close = useCloseScreen();
  const navigation = useNavigation();
  const texts = useSignedInService(sideDrafts);

  // A layout effect runs before paint, so the box needn't appear without the draft first. Clearing
  // the param makes `draft` undefined, and the rerun that follows returns early.
  useLayoutEffect(() => {
    if (!draft) return;
    texts.fill(sessionId, draft, true);
    // Taken once, however often the screen is shown.
    navigation.setParams({ draft: undefined });
  }, [texts, sessionId, draft, navigation]);
  return (
    <SheetPage title={t("Side chat")} onClose={close}>
      <SideChatView sessionId={sessionId} />
    </SheetPage>
  );
}
