import { useAction } from "@/common/load/useAction";
import { useOneAtATime } from "@/common/load/useOneAtATime";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { isCode } from "@/core/api/errors";
import type { ParamsOf } from "@/core/contract/calls";
import type { Schedule } from "@/core/contract/schedule";
import { useShellFeed } from "@/data/feed/useShellFeed";
import { confirmAlert } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { countLateChange } from "./lateChanges";

/** Saves or deletes the schedule of an open sheet, which then closes. */
export function useScheduleActions() {
  const { api } = useServices();
  const feed = useShellFeed();
  const { t, tf } = useT();
  const close = useCloseScreen();

  const { run: change, underWay: saving } = useAction(async (work: () => Promise<unknown>) => {
    await work();
    const closed = close();
    if (!closed) countLateChange();
    void feed.refreshSchedules();
    return closed;
  });
  const save = (schedule: ParamsOf<"schedule.UpsertSchedule">) =>
    change(() => api.call("schedule.UpsertSchedule", schedule));

  const { run: remove } = useOneAtATime(async ({ task_id, name = "" }: Schedule) => {
    const sure = await confirmAlert({
      title: tf("Delete “{name}”?", { name }),
      message: t("Past runs stay in Sessions."),
      confirm: t("Delete"),
      destructive: true,
    });
    if (!sure) return;
    change(async () => {
      try {
        await api.call("schedule.DeleteSchedule", { task_id });
      } catch (error) {
        // It is gone already.
        if (!isCode(error, "NOT_FOUND")) throw error;
      }
    });
  });
  return { saving, save, remove };
}
