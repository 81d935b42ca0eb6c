import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useAction } from "@/common/load/useAction";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { useNavigation } from "@/common/navigation/useNavigation";
import { FormLabel } from "@/common/views/formParts";
import { SheetForm } from "@/common/views/SheetForm";
import type { Schedule } from "@/core/contract/schedule";
import { orderProjects } from "@/data/projects/projectList";
import { Button, Input, SegmentedControl, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { NextRunLine } from "./NextRunLine";
import { deviceTimezone, gmtLabel, nextRunLocal } from "./nextRun";
import { PlanControls } from "./PlanControls";
import { ProjectField } from "./ProjectField";
import { SourceSession } from "./SourceSession";
import { planCron, planUnchanged, readPlan } from "./schedulePlan";
import {
  canSave,
  DEFAULT_NOTIFY,
  LONGEST_NAME,
  type NotifyChoice,
  needsProjectFirst,
  notifyChoice,
  notifyOn,
} from "./scheduleRules";
import type { SchedulesData } from "./schedulesData";
import { pickTime } from "./time/pickTime";
import { useScheduleActions } from "./useScheduleActions";

const NEW_PLAN = "0 9 * * *";

type ScheduleFormProps = {
  title: string;
  schedule?: Schedule;
  data: SchedulesData;
  openedAt: Date;
};

export function ScheduleForm({ title, schedule, data, openedAt }: ScheduleFormProps) {
  const { space, type, color } = useTheme();
  const { t } = useT();
  const navigation = useNavigation();
  const close = useCloseScreen();

  const projects = orderProjects(data.projects);
  const sessionScoped = schedule?.scope === "session";
  const [name, setName] = useState(schedule?.name ?? "");
  const [prompt, setPrompt] = useState(schedule?.spec?.prompt ?? "");
  const [projectId, setProjectId] = useState(
    schedule ? schedule.project_id || undefined : projects[0]?.project_id,
  );
  const [plan, setPlan] = useState(() =>
    schedule ? readPlan(schedule.cron, schedule.run_once_at) : readPlan(NEW_PLAN),
  );
  const [notify, setNotify] = useState<NotifyChoice>(
    schedule ? notifyChoice(schedule.spec?.notify_on) : DEFAULT_NOTIFY,
  );
  const { saving, save, remove } = useScheduleActions();

  const target = sessionScoped ? "session" : projectId;
  const unchanged = planUnchanged(plan, schedule);
  const timezone = (unchanged && schedule?.timezone) || deviceTimezone();
  const isHere = timezone === deviceTimezone();

  const saveForm = () =>
    save({
      task_id: schedule?.task_id,
      project_id: sessionScoped ? undefined : projectId,
      scope: schedule?.scope,
      name: name.trim(),
      kind: schedule?.kind || "agent",
      source_session_id: schedule?.source_session_id,
      cron: plan.once ? undefined : planCron(plan),
      run_once_at: plan.once,
      timezone,
      spec: { ...schedule?.spec, prompt: prompt.trim(), notify_on: notifyOn(notify) },
      enabled: schedule?.enabled,
    });
  const makeProject = () => {
    close();
    navigation.navigate("NewProject");
  };
  const { run: chooseTime } = useAction(async () => {
    const time = await pickTime({ title: t("Time of day"), time: plan.time });
    if (time) setPlan((now) => ({ ...now, time }));
  });

  // Only the service can tell when a plan of another zone runs, and it doesn't for a paused task.
  const ownNext = isHere ? nextRunLocal(plan, openedAt) : undefined;
  const next = unchanged && schedule?.next_run_at ? new Date(schedule.next_run_at) : ownNext;
  const saveButton = (
    <Button
      variant="filled"
      size="small"
      title={schedule ? t("Save") : t("Create")}
      disabled={saving || !canSave(name, prompt, target)}
      onPress={saveForm}
    />
  );

  return (
    <SheetForm title={title} onClose={close} right={saveButton} gap={3}>
      <Input
        aria-label={t("Name")}
        placeholder={t("Name")}
        maxLength={LONGEST_NAME}
        value={name}
        onChangeText={setName}
        style={[type.navTitle, styles.name, { color: color.textHeading }]}
      />
      <Input
        multiline
        aria-label={t("Instruction")}
        placeholder={t("What should the agent do each time?")}
        value={prompt}
        onChangeText={setPrompt}
        style={[type.message, styles.prompt]}
      />
      {sessionScoped ? null : (
        <ProjectField
          projects={projects}
          missing={needsProjectFirst(projects.length, sessionScoped)}
          value={projectId}
          onChange={setProjectId}
          onNew={makeProject}
        />
      )}

      <FormLabel block>{t("Repeat")}</FormLabel>
      <PlanControls
        plan={plan}
        onChange={setPlan}
        onTime={chooseTime}
        zone={isHere ? gmtLabel(openedAt) : undefined}
      />
      <NextRunLine at={next} openedAt={openedAt} />

      <FormLabel block>{t("Notify me")}</FormLabel>
      <SegmentedControl
        label={t("Notify me")}
        items={[
          { value: "all", label: t("Every run") },
          { value: "failures", label: t("Failures") },
          { value: "off", label: t("Off") },
        ]}
        value={notify}
        onChange={setNotify}
      />
      {schedule ? (
        <>
          <FormLabel block>{t("Created from")}</FormLabel>
          <SourceSession schedule={schedule} />
          <View style={{ paddingTop: space(4) }}>
            <Button
              variant="danger"
              title={t("Delete schedule")}
              disabled={saving}
              onPress={() => remove(schedule)}
            />
          </View>
        </>
      ) : null}
    </SheetForm>
  );
}

const styles = StyleSheet.create({
  name: { fontSize: 22, fontWeight: "600", minHeight: 48 },
  prompt: { minHeight: 72, textAlignVertical: "top" },
});
