import { useRef, useState } from "react";
import { useOneAtATime } from "@/common/load/useOneAtATime";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { isCode } from "@/core/api/errors";
import type { ParamsOf } from "@/core/contract/calls";
import type { Schedule } from "@/core/contract/schedule";
import { useShellFeed } from "@/data/feed/useShellFeed";
import { confirmAlert, showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { countLateChange } from "./lateChanges";

/** Saves or deletes the schedule of an open sheet, which then closes. */
export function useScheduleActions() {
  const { api } = useServices();
  const feed = useShellFeed();
  const { t, tf, errText } = useT();
  const close = useCloseScreen();
  const [saving, setSaving] = useState(false);
  /** Known at once: two presses may come before the button is disabled. */
  const underWay = useRef(false);

  const once = async (work: () => Promise<unknown>) => {
    if (underWay.current) return;
    underWay.current = true;
    setSaving(true);
    try {
      await work();
      // It stays under way: a press on the sheet as it leaves would make the task a second time.
      if (!close()) countLateChange();
      void feed.refreshSchedules();
    } catch (error) {
      showToast(errText(error));
      underWay.current = false;
      setSaving(false);
    }
  };
  const save = (change: ParamsOf<"schedule.UpsertSchedule">) =>
    once(() => api.call("schedule.UpsertSchedule", change));

  const { run: remove } = useOneAtATime(async ({ task_id, name = "" }: Schedule) => {
    const sure = await confirmAlert({
      title: tf("Delete “{name}”?", { name }),
      message: t("Past runs stay in Sessions."),
      confirm: t("Delete"),
      destructive: true,
    });
    if (!sure) return;
    await once(async () => {
      try {
        await api.call("schedule.DeleteSchedule", { task_id });
      } catch (error) {
        // It is gone already, maybe by an earlier try whose reply was lost.
        if (!isCode(error, "NOT_FOUND")) throw error;
      }
    });
  });
  return { saving, save, remove };
}
