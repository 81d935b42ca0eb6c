import { useAction } from "@/common/load/useAction";
import { useOneAtATime } from "@/common/load/useOneAtATime";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { isNotFound } from "@/core/api/errors";
import type { Schedule } from "@/core/contract/schedule";
import { useShellFeed } from "@/data/feed/useShellFeed";
import { isDraft } from "@/data/schedules/scheduleState";
import { confirmAlert } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { changedSchedule, newSchedule, type ScheduleFields } from "./scheduleFields";
import { loadSchedules, type SchedulesData } from "./schedulesData";

/**
 * Saves or deletes the schedule of an open sheet, which then closes. One that turns out to be gone isn't
 * saved: `onGone` gets what there is instead.
 */
export function useScheduleActions(onGone: (data: SchedulesData) => void) {
  const { api } = useServices();
  const feed = useShellFeed();
  const { t, tf } = useT();
  const close = useCloseScreen();

  const { run: change, underWay: saving } = useAction(async (work: () => Promise<boolean>) => {
    if (!(await work())) return undefined;
    void feed.refreshSchedules();
    return close();
  });
  const save = (fields: ScheduleFields, opened?: Schedule) =>
    change(async () => {
      if (!opened) {
        await api.call("schedule.UpsertSchedule", newSchedule(fields));
        return true;
      }
      const { task_id } = opened;
      const data = await loadSchedules(api);
      const now = data.tasks.find((task) => task.task_id === task_id);
      if (!now) {
        onGone(data);
        return false;
      }
      await api.call("schedule.UpsertSchedule", changedSchedule(fields, opened, now));
      // Where only this fails, the next press finds a draft with the changes, or one that was agreed to.
      if (isDraft(now)) await api.call("schedule.ConfirmDraft", { task_id });
      return true;
    });

  const { run: remove } = useOneAtATime(async ({ task_id, name }: Schedule) => {
    const sure = await confirmAlert({
      title: tf("Delete “{name}”?", { name: name || t("Untitled") }),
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
        if (!isNotFound(error)) throw error;
      }
      return true;
    });
  });
  return { saving, save, remove };
}
