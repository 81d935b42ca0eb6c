import { memo } from "react";
import { StyleSheet, Text, View } from "react-native";
import { useNavigation } from "@/common/navigation/useNavigation";
import type { Schedule } from "@/core/contract/schedule";
import { useProject } from "@/data/projects/useProject";
import { isDraft } from "@/data/schedules/scheduleState";
import {
  Button,
  boxStyle,
  Icon,
  InlineCard,
  pick,
  Spinner,
  textStyle,
  Unfolding,
  useSpec,
  useTheme,
} from "@/design";
import { useLocale } from "@/i18n/useLocale";
import { useT } from "@/i18n/useT";
import { OpenCard } from "../../parts/OpenCard";
import { ResultPill } from "../../parts/ResultPill";
import type { ScheduleRowViewProps } from "../rowProps";
import { nextRunText, planText } from "./nextRunText";
import { type DraftDecision, useScheduleDraft } from "./useScheduleDraft";

const joined = (...parts: (string | undefined)[]) => parts.filter(Boolean).join(" · ");

/** A schedule that the agent proposes, and then what became of it. */
export const ScheduleRowView = memo(function ScheduleRowView({ row }: ScheduleRowViewProps) {
  const { t } = useT();
  const { task, asks, busy, decide } = useScheduleDraft(row);
  const { draft, deleted } = row;
  if (deleted) {
    const detail = joined(deleted.name || draft.name, t("Deleted"));
    return <ResultPill icon="clock" label={t("Schedule created")} detail={detail} />;
  }
  if (task === "gone") {
    return <ResultPill icon="minus" label={t("Not created")} detail={draft.name} />;
  }
  if (task && !isDraft(task)) return <Created task={task} />;
  return <DraftCard task={task ?? draft} asks={asks} busy={busy} onDecide={decide} />;
});

type DraftCardProps = {
  /** As the service has it; until that is known, as the agent first drafted it. */
  task: Schedule;
  asks: boolean;
  busy: DraftDecision | undefined;
  onDecide: (decision: DraftDecision) => void;
};

/**
 * The agent still writes while the card waits, and "Create" would take no press until it is done. A small
 * move does no harm here: the two buttons stand side by side.
 */
const PLAY = 60;
const FOLDED_LINES = 3;

function DraftCard({ task, asks, busy, onDecide }: DraftCardProps) {
  const theme = useTheme();
  const { color, fonts } = theme;
  const { t } = useT();
  const locale = useLocale();
  const { question, why, button } = pick(useSpec("run-approval")).parts;
  const body = pick(useSpec("chat-extras"), "mail-body").root;
  const projectName = useProject(task.project_id).data?.name;
  const name = task.name || t("Untitled");
  /** What the agent will be told at each run, when nobody looks on. */
  const instruction = task.spec?.prompt;
  const title = textStyle(question?.text, theme);
  const buttonFor = (decision: DraftDecision) => ({
    disabled: !asks || busy !== undefined,
    icon: busy === decision ? <Spinner size={14} /> : undefined,
    onPress: () => onDecide(decision),
    style: boxStyle(button, theme, { size: "h" }),
  });
  const head = (
    <View style={styles.head}>
      <View style={styles.title}>
        <Icon name="clock" size={15} color={color.warningText} />
        <Text
          numberOfLines={1}
          style={[styles.name, title, { fontSize: title.fontSize && title.fontSize - 0.5 }]}
        >
          {name}
        </Text>
      </View>
      <Text style={[styles.when, textStyle(why?.text, theme), { fontFamily: fonts.mono }]}>
        {joined(planText(task, locale), task.cron && task.timezone, projectName)}
      </Text>
    </View>
  );
  return (
    // Nobody has read an instruction that has just come, however long the card has stood there without it.
    <OpenCard key={instruction} play={PLAY}>
      <InlineCard
        name={name}
        spaced
        title={head}
        body={
          instruction ? (
            <Unfolding lines={FOLDED_LINES} look={body.text} style={boxStyle(body, theme)}>
              {instruction}
            </Unfolding>
          ) : null
        }
      >
        <Button variant="secondary" title={t("Not now")} {...buttonFor("discard")} />
        <Button variant="filled" title={t("Create")} {...buttonFor("confirm")} />
      </InlineCard>
    </OpenCard>
  );
}

function Created({ task }: { task: Schedule }) {
  const { t } = useT();
  const locale = useLocale();
  const navigation = useNavigation();
  const view = { label: t("View"), onPress: () => navigation.navigate("Schedules") };
  return (
    <ResultPill
      ok
      icon="clock"
      label={t("Schedule created")}
      detail={nextRunText(task, locale)}
      action={view}
    />
  );
}

const styles = StyleSheet.create({
  head: { gap: 6 },
  title: { flexDirection: "row", alignItems: "center", gap: 8 },
  name: { flexShrink: 1 },
  // Aligned with the name above.
  when: { marginLeft: 23 },
});
