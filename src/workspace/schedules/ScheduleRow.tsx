import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { msgText } from "@/common/format/keyedMsg";
import { formatDate, formatTime } from "@/common/format/times";
import { useNow } from "@/common/format/useNow";
import type { Schedule } from "@/core/contract/schedule";
import { browserStyle, Row, Switch, useMetrics, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { planLabel, readPlan } from "./schedulePlan";
import { rowState } from "./schedulesData";

type ScheduleRowProps = {
  icon: ReactNode;
  task: Schedule;
  projectName?: string;
  onPress: () => void;
  onToggle: (enabled: boolean) => void;
};

/** A task with its times, and the switch that pauses it. The switch stands beside what opens the task. */
export function ScheduleRow({ icon, task, projectName, onPress, onToggle }: ScheduleRowProps) {
  const { rowX } = useMetrics();
  const { t } = useT();
  return (
    <View style={styles.row}>
      <View style={styles.text}>
        <Row
          variant="plain"
          icon={icon}
          title={task.name ?? ""}
          below={<ScheduleFacts task={task} projectName={projectName} />}
          chevron={false}
          onPress={onPress}
        />
      </View>
      {task.status === "pending_confirm" ? null : (
        <View style={{ paddingRight: rowX }}>
          <Switch label={t("Active")} value={task.enabled === true} onValueChange={onToggle} />
        </View>
      )}
    </View>
  );
}

function ScheduleFacts({ task, projectName }: Pick<ScheduleRowProps, "task" | "projectName">) {
  const { color, fonts, type } = useTheme();
  const translator = useT();
  const { t, tf } = translator;
  const now = useNow(60_000);
  const state = rowState(task);
  const facts = [
    whole(msgText(planLabel(readPlan(task.cron, task.run_once_at)), translator)),
    projectName || (task.scope === "session" ? t("Session") : ""),
  ];
  if (state.kind === "draft") facts.push(t("Draft"));
  if (state.kind === "next") {
    const day = formatDate(state.at, now, translator, task.timezone);
    facts.push(whole(`${t("Next run")} ${day} ${formatTime(state.at, task.timezone)}`));
  }
  const line = facts.filter(Boolean).join(" · ");
  return (
    <Text style={[type.rowSub, styles.facts, { fontFamily: fonts.mono }]}>
      {line}
      {state.kind === "failed" ? (
        <Text style={{ color: color.warningText }}>
          {` · ${whole(tf("paused after {n} failures", { n: state.n }))}`}
        </Text>
      ) : null}
    </Text>
  );
}

/** The line breaks between its facts, not within one. */
const whole = (text: string) => text.replaceAll(" ", "\u00a0");

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  text: { flex: 1, minWidth: 0 },
  // Chinese would else break within a date.
  facts: { fontSize: 12, ...browserStyle({ wordBreak: "keep-all" }) },
});
