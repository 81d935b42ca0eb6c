import { useState } from "react";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { SheetPage } from "@/common/views/SheetPage";
import { useT } from "@/i18n/useT";
import { ChangesView } from "./ChangesView";

/** A session's changes as a sheet of their own. */
export function DiffScreen({ route }: ScreenProps<"Diff">) {
  const { sessionId, file } = route.params;
  const { t } = useT();
  const close = useCloseScreen();
  const [totals, setTotals] = useState<string>();
  return (
    <SheetPage title={totals ?? t("Changes")} onClose={close}>
      <ChangesView sessionId={sessionId} focus={file} onTotals={setTotals} />
    </SheetPage>
  );
}
