import { useState } from "react";
import { useLoad } from "@/common/load/useLoad";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { SheetPage } from "@/common/views/SheetPage";
import { StateView } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { ScheduleForm } from "./ScheduleForm";
import { loadSchedules } from "./schedulesData";

/** Makes a schedule, or changes one. */
export function ScheduleEditScreen({ route }: ScreenProps<"ScheduleEdit">) {
  const scheduleId = route.params?.scheduleId;
  const { api } = useServices();
  const { t } = useT();
  const close = useCloseScreen();
  // The preview of the next run goes by the moment at which the sheet was opened.
  const [openedAt] = useState(() => new Date());
  const { data, error, reload, set } = useLoad(() => loadSchedules(api));
  const schedule = data?.tasks.find(({ task_id }) => task_id === scheduleId);
  const title = scheduleId ? t("Edit schedule") : t("New schedule");

  if (data && (schedule || !scheduleId)) {
    // The form keeps what is typed: it takes its values once, and later loads don't touch them.
    return <ScheduleForm {...{ title, schedule, data, openedAt }} onReload={set} />;
  }
  return (
    <SheetPage title={title} onClose={close}>
      {data ? (
        <StateView
          state="empty"
          icon="clock"
          title={t("This schedule was deleted")}
          empty={t("Past runs stay in Sessions.")}
        />
      ) : (
        <StateView
          state={error ? "error" : "loading"}
          icon
          error={error ?? undefined}
          onRetry={reload}
        />
      )}
    </SheetPage>
  );
}
