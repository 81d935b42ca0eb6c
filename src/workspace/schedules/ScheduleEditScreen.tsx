import { useState } from "react";
import { useLoad } from "@/common/load/useLoad";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { SheetPage } from "@/common/views/SheetPage";
import { StateView } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { ScheduleForm } from "./ScheduleForm";
import { loadSchedules, type SchedulesData } from "./schedulesData";

/** Makes a schedule, or changes one. */
export function ScheduleEditScreen({ route }: ScreenProps<"ScheduleEdit">) {
  const scheduleId = route.params?.scheduleId;
  const { api } = useServices();
  const { t } = useT();
  const close = useCloseScreen();
  // The preview of the next run goes by the moment at which the user opened the sheet or came back to it.
  const [openedAt, setOpenedAt] = useState(() => new Date());
  const { data, error, reload, set } = useLoad(() => loadSchedules(api));
  const scheduleIn = ({ tasks }: SchedulesData) =>
    tasks.find(({ task_id }) => task_id === scheduleId);
  useReloadOnFocus(async () => {
    setOpenedAt(new Date());
    const now = await loadSchedules(api).catch(() => undefined);
    // One that was deleted meanwhile stays open, with all that was typed, until somebody saves it.
    if (now && scheduleIn(now)) set(now);
  });
  const schedule = data && scheduleIn(data);
  const title = scheduleId ? t("Edit schedule") : t("New schedule");

  if (data && (schedule || !scheduleId)) {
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
