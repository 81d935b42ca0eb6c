import { useLayoutEffect, useState } from "react";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { useNavigation } from "@/common/navigation/useNavigation";
import { SheetPage } from "@/common/views/SheetPage";
import { useT } from "@/i18n/useT";
import { ChangesView } from "./ChangesView";

/** A session's changes as a sheet of their own. */
export function DiffScreen({ route }: ScreenProps<"Diff">) {
  const { sessionId, file } = route.params;
  const { t } = useT();
  const close = useCloseScreen();
  const navigation = useNavigation();
  const [totals, setTotals] = useState<string>();
  const title = totals ?? t("Changes");
  useLayoutEffect(() => navigation.setOptions({ title }), [navigation, title]);
  return (
    <SheetPage title={title} onClose={close}>
      <ChangesView sessionId={sessionId} focus={file} onTotals={setTotals} />
    </SheetPage>
  );
}
