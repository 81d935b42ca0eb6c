import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { msgText } from "@/common/format/keyedMsg";
import { formatDate, formatTime, MINUTE, otherZone } from "@/common/format/times";
import { useNow } from "@/common/format/useNow";
import { useChoice } from "@/common/load/useChoice";
import type { Schedule } from "@/core/contract/schedule";
import { isDraft, scheduleState } from "@/data/schedules/scheduleState";
import { Row, Switch, useMetrics, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { planLabel, readPlan } from "./schedulePlan";
import { toggled } from "./schedulesData";

type ScheduleRowProps = {
  icon: ReactNode;
  task: Schedule;
  projectName?: string;
  onPress: () => void;
  /** Tells of its failures itself. */
  onToggle: (enabled: boolean) => Promise<void>;
};

/** A task with its times, and the switch that pauses it. The switch stands beside what opens the task. */
export function ScheduleRow({ icon, projectName, onPress, onToggle, ...props }: ScheduleRowProps) {
  const { rowX } = useMetrics();
  const { t, zhEn } = useT();
  const { choice, choose } = useChoice(onToggle);
  const task = choice === undefined ? props.task : toggled(props.task, choice);
  const name = task.name || t("Untitled");
  return (
    <View style={styles.row}>
      <View style={styles.text}>
        <Row
          variant="plain"
          icon={icon}
          title={name}
          below={<ScheduleFacts task={task} projectName={projectName} />}
          chevron={false}
          onPress={onPress}
        />
      </View>
      {isDraft(task) ? null : (
        <View style={{ paddingRight: rowX }}>
          <Switch
            label={`${zhEn({ zh: "启用", en: "Active" })}, ${name}`}
            value={task.enabled === true}
            onValueChange={choose}
          />
        </View>
      )}
    </View>
  );
}

/** Phones leave out a plain blank at the end of a text. */
const SEPARATOR = "\u00a0·\u00a0";

/** They read as one text, but each goes to the next line as a whole, also in Chinese. */
function ScheduleFacts({ task, projectName }: Pick<ScheduleRowProps, "task" | "projectName">) {
  const { color, fonts, type } = useTheme();
  const translator = useT();
  const { t, tf } = translator;
  const now = useNow(MINUTE);
  const plan = readPlan(task.cron, task.run_once_at);
  const state = scheduleState(task);
  const at = state.kind === "next" ? state.at : undefined;
  const facts = [
    msgText(planLabel(plan), translator),
    // The next run names its zone itself.
    at || plan.once || plan.repeat === "interval" ? "" : otherZone(now, task.timezone),
    projectName || (task.scope === "session" ? t("Session") : ""),
    at &&
      `${t("Next run")} ${formatDate(at, now, translator, task.timezone)} ${formatTime(at, task.timezone)}`,
    state.kind === "draft" ? t("Draft") : "",
    state.kind === "failed" ? tf("paused after {n} failures", { n: state.n }) : "",
  ].filter(Boolean);
  const last = facts.length - 1;
  const style = [type.rowSub, styles.fact, { fontFamily: fonts.mono }];
  const warning = state.kind === "failed" && { color: color.warningText };
  return (
    <View style={styles.facts}>
      {facts.map((fact, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a project may be called as its plan is.
        <Text key={index} style={[style, index === last && warning]}>
          {fact}
          {index < last ? SEPARATOR : null}
        </Text>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  text: { flex: 1, minWidth: 0 },
  facts: { flexDirection: "row", flexWrap: "wrap" },
  fact: { fontSize: 12 },
});
