import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { msgText } from "@/common/format/keyedMsg";
import { formatDate, formatTime, MINUTE, otherZone } from "@/common/format/times";
import { useNow } from "@/common/format/useNow";
import { useChoice } from "@/common/load/useChoice";
import type { Schedule } from "@/core/contract/schedule";
import { Row, Switch, useMetrics, useTheme } from "@/design";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { planLabel, readPlan } from "./schedulePlan";
import { rowState, toggled } from "./schedulesData";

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
      {task.status === "pending_confirm" ? null : (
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

function ScheduleFacts({ task, projectName }: Pick<ScheduleRowProps, "task" | "projectName">) {
  const { color, fonts, type } = useTheme();
  const translator = useT();
  const { t, tf } = translator;
  const now = useNow(MINUTE);
  const state = rowState(task);
  const plan = readPlan(task.cron, task.run_once_at);
  const facts = [
    msgText(planLabel(plan), translator),
    // The next run names its zone itself.
    state.kind === "next" || plan.repeat === "interval" || plan.once
      ? ""
      : otherZone(now, task.timezone),
    projectName || (task.scope === "session" ? t("Session") : ""),
    state.kind === "draft" ? t("Draft") : "",
  ];
  const day = state.kind === "next" && formatDate(state.at, now, translator, task.timezone);
  const style = [type.rowSub, styles.facts, { fontFamily: fonts.mono }];
  // What comes of it has a line of its own: on a phone it never fits beside the rest.
  return (
    <>
      <Text numberOfLines={1} style={style}>
        {facts.filter(Boolean).join(" · ")}
      </Text>
      {state.kind === "next" ? (
        <Text
          style={style}
        >{`${t("Next run")} ${day} ${formatTime(state.at, task.timezone)}`}</Text>
      ) : null}
      {state.kind === "failed" ? (
        <Text style={[style, { color: color.warningText }]}>
          {tf(
            counted(
              state.n,
              textKey("paused after {n} failure"),
              textKey("paused after {n} failures"),
            ),
            { n: state.n },
          )}
        </Text>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  text: { flex: 1, minWidth: 0 },
  facts: { fontSize: 12 },
});
