import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { useNavigation } from "@/common/navigation/useNavigation";
import { FormLabel } from "@/common/views/formParts";
import { SheetForm } from "@/common/views/SheetForm";
import type { Schedule } from "@/core/contract/schedule";
import { orderProjects } from "@/data/projects/projectList";
import { isDraft } from "@/data/schedules/scheduleState";
import { Button, Input, SegmentedControl, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { PlanControls } from "./PlanControls";
import { ProjectField } from "./ProjectField";
import { SourceSession } from "./SourceSession";
import { fieldsOf, newFields, type ScheduleFields } from "./scheduleFields";
import { canSave, LONGEST_NAME, needsProjectFirst } from "./scheduleRules";
import type { SchedulesData } from "./schedulesData";
import { useScheduleActions } from "./useScheduleActions";

type ScheduleFormProps = {
  title: string;
  schedule?: Schedule;
  data: SchedulesData;
  openedAt: Date;
  /** Gets what was loaded when the schedule turned out to be gone. */
  onReload: (data: SchedulesData) => void;
};

export function ScheduleForm({ title, schedule, data, openedAt, onReload }: ScheduleFormProps) {
  const { space, type, color } = useTheme();
  const { t } = useT();
  const navigation = useNavigation();
  const close = useCloseScreen();

  const projects = orderProjects(data.projects);
  const sessionScoped = schedule?.scope === "session";
  const [unwritten] = useState(() => newFields(projects[0]?.project_id));
  /** What the user has touched; the rest is as the service has it, also after a later load. */
  const [edits, setEdits] = useState<Partial<ScheduleFields>>({});
  const change = (changed: Partial<ScheduleFields>) =>
    setEdits((before) => ({ ...before, ...changed }));
  const fields = { ...(schedule ? fieldsOf(schedule) : unwritten), ...edits };
  const { name, prompt, projectId, plan, notify } = fields;
  const { saving, save, remove } = useScheduleActions(onReload);

  const makeProject = () => {
    close();
    navigation.navigate("NewProject");
  };
  const target = sessionScoped ? "session" : projectId;
  const saveButton = (
    <Button
      variant="filled"
      size="small"
      title={schedule && !isDraft(schedule) ? t("Save") : t("Create")}
      disabled={saving || !canSave(name, prompt, target)}
      onPress={() => save(fields, schedule)}
    />
  );

  return (
    <SheetForm title={title} onClose={close} right={saveButton} gap={3}>
      <Input
        aria-label={t("Name")}
        placeholder={t("Name")}
        maxLength={LONGEST_NAME}
        value={name}
        onChangeText={(text) => change({ name: text })}
        style={[type.navTitle, styles.name, { color: color.textHeading }]}
      />
      <Input
        multiline
        aria-label={t("Instruction")}
        placeholder={t("What should the agent do each time?")}
        value={prompt}
        onChangeText={(text) => change({ prompt: text })}
        style={[type.message, styles.prompt]}
      />
      {sessionScoped ? null : (
        <ProjectField
          projects={projects}
          missing={needsProjectFirst(projects.length, sessionScoped)}
          value={projectId}
          onChange={(chosen) => change({ projectId: chosen })}
          onNew={makeProject}
        />
      )}

      <FormLabel block>{t("Repeat")}</FormLabel>
      <PlanControls
        plan={plan}
        schedule={schedule}
        openedAt={openedAt}
        onChange={(changed) =>
          setEdits((before) => ({ ...before, plan: { ...(before.plan ?? plan), ...changed } }))
        }
      />

      <FormLabel block>{t("Notify me")}</FormLabel>
      <SegmentedControl
        label={t("Notify me")}
        items={[
          { value: "all", label: t("Every run") },
          { value: "failures", label: t("Failures") },
          { value: "off", label: t("Off") },
        ]}
        value={notify}
        onChange={(chosen) => change({ notify: chosen })}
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
  // A higher one would reach beneath the keyboard, where an iPhone shows a new line only with its first
  // letter: React Native's scroll view doesn't follow the caret.
  prompt: { minHeight: 72, maxHeight: 200, textAlignVertical: "top" },
});
