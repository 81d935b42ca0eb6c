import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { msgText } from "@/common/format/keyedMsg";
import { formatDate, formatTime, MINUTE, otherZone } from "@/common/format/times";
import { useNow } from "@/common/format/useNow";
import { useChoice } from "@/common/load/useChoice";
import type { Schedule } from "@/core/contract/schedule";
import { type ScheduleState, scheduleState } from "@/data/schedules/scheduleState";
import { Row, Switch, useMetrics, useTheme } from "@/design";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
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
  const now = useNow(MINUTE);
  const state = scheduleState(task, now);
  return (
    <View style={styles.row}>
      <View style={styles.text}>
        <Row
          variant="plain"
          icon={icon}
          title={name}
          below={<ScheduleFacts {...{ task, state, projectName, now }} />}
          chevron={false}
          onPress={onPress}
        />
      </View>
      {state.kind === "draft" || state.kind === "over" ? null : (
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

type ScheduleFactsProps = Pick<ScheduleRowProps, "task" | "projectName"> & {
  state: ScheduleState;
  now: number;
};

function ScheduleFacts({ task, state, projectName, now }: ScheduleFactsProps) {
  const { color, fonts, type } = useTheme();
  const translator = useT();
  const { t, tf } = translator;
  const plan = readPlan(task.cron, task.run_once_at);
  const isNext = state.kind === "next";
  const at = isNext ? state.at : plan.once;
  const facts = [
    msgText(planLabel(plan), translator),
    // A moment names its zone itself.
    at || plan.repeat === "interval" ? "" : otherZone(now, task.timezone),
    projectName || (task.scope === "session" ? t("Session") : ""),
    state.kind === "draft" ? t("Draft") : "",
  ];
  const style = [type.rowSub, styles.facts, { fontFamily: fonts.mono }];
  // What comes of it has a line of its own: on a phone it never fits beside the rest.
  return (
    <>
      <Text numberOfLines={1} style={style}>
        {facts.filter(Boolean).join(" · ")}
      </Text>
      {at ? (
        <Text style={style}>
          {isNext ? `${t("Next run")} ` : null}
          {formatDate(at, now, translator, task.timezone)} {formatTime(at, task.timezone)}
        </Text>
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
