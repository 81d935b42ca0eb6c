import { useLayoutEffect } from "react";
import { PullToRefresh } from "@/common/gestures/PullToRefresh";
import { useLoad } from "@/common/load/useLoad";
import { useReloadOncePast } from "@/common/load/useReloadOncePast";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import { useNavigation } from "@/common/navigation/useNavigation";
import { LoadPage } from "@/common/views/LoadPage";
import { saveSetting } from "@/core/api/saveSetting";
import type { Schedule } from "@/core/contract/schedule";
import { useShellFeed } from "@/data/feed/useShellFeed";
import { nextRunOf } from "@/data/schedules/scheduleState";
import { Group, IconButton, Plus, RowIcon, Screen, StateView, showToast, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { ScheduleRow } from "./ScheduleRow";
import { readPlan } from "./schedulePlan";
import { loadSchedules } from "./schedulesData";

/** Every task that agents do at set times. */
export function SchedulesScreen() {
  const { api } = useServices();
  const feed = useShellFeed();
  const { color } = useTheme();
  const { t, errText } = useT();
  const navigation = useNavigation();
  const { data, error, reload, set } = useLoad(() => loadSchedules(api));
  useReloadOnFocus(reload);
  useReloadOncePast(reload, (data?.tasks ?? []).map(nextRunOf));
  useLayoutEffect(() => {
    navigation.setOptions({
      headerRight: () => (
        <IconButton
          label={t("New schedule")}
          icon={<Plus size={22} color={color.textPrimary} />}
          onPress={() => navigation.navigate("ScheduleEdit")}
        />
      ),
    });
  }, [navigation, color, t]);

  const put = (task: Schedule) =>
    set(
      (held) =>
        held && {
          ...held,
          tasks: held.tasks.map((one) => (one.task_id === task.task_id ? task : one)),
        },
    );
  const toggle = async (task_id: string, enabled: boolean) => {
    const done = enabled ? t("Resumed") : t("Paused");
    try {
      const saved = await saveSetting({
        save: () => api.call("schedule.Toggle", { task_id, enabled }),
        read: async () => (await loadSchedules(api)).tasks.find((task) => task.task_id === task_id),
        isSaved: (task) => Boolean(task.enabled) === enabled,
      });
      put(saved);
      showToast(done);
      void feed.refreshSchedules();
    } catch (failure) {
      showToast(errText(failure));
      await reload();
    }
  };

  if (!data) return <LoadPage grouped={false} error={error} reload={reload} />;
  return (
    <Screen grouped="plain" refreshControl={<PullToRefresh onRefresh={reload} />}>
      {data.tasks.length === 0 ? (
        <StateView
          state="empty"
          icon="clock"
          title={t("No schedules yet")}
          empty={t("Run an agent task on a schedule — daily, on weekdays or every few minutes.")}
        />
      ) : (
        <Group variant="plain" bare>
          {data.tasks.map((task) => (
            <ScheduleRow
              key={task.task_id}
              icon={
                <RowIcon name={readPlan(task.cron).repeat === "interval" ? "repeat" : "clock"} />
              }
              task={task}
              projectName={data.names.get(task.project_id ?? "")}
              onPress={() => navigation.navigate("ScheduleEdit", { scheduleId: task.task_id })}
              onToggle={(enabled) => toggle(task.task_id, enabled)}
            />
          ))}
        </Group>
      )}
    </Screen>
  );
}
