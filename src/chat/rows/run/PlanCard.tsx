import { memo } from "react";
import { StyleSheet, Text, View } from "react-native";
import { boxStyle, pick, type Theme, textStyle, useSpec, useTheme } from "@/design";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import type { PlanEntry } from "@/timeline/fold/eventPayloads";
import { oneLine } from "../../parts/oneLine";
import { outlined } from "../../parts/outlined";
import type { PlanCardProps } from "../rowProps";
import { PlanBadge } from "./PlanBadge";

/** What the agent has set out to do, and how far it is. */
export const PlanCard = memo(function PlanCard({ row, live }: PlanCardProps) {
  const theme = useTheme();
  const { t } = useT();
  const { root, parts } = pick(useSpec("run-plan"));
  const { items } = row;
  const done = items.filter((item) => item.status === "completed").length;
  return (
    <View style={outlined(root, theme)}>
      <View style={[styles.line, boxStyle({ ...parts.head }, theme), { minHeight: parts.head?.h }]}>
        <Text style={[styles.name, textStyle(parts.title?.text, theme)]}>{t("Plan")}</Text>
        <Text style={textStyle(parts.meta?.text, theme)}>
          {`${done} / ${items.length}${t(" done")}`}
        </Text>
      </View>
      {items.map((item, index) => (
        <Entry key={item.id ?? index} item={item} position={index + 1} live={live} />
      ))}
    </View>
  );
});

type EntryProps = { item: PlanEntry; position: number; live: boolean };

function Entry({ item, position, live }: EntryProps) {
  const theme = useTheme();
  const { parts } = pick(useSpec("run-plan"));
  const { status, title = "" } = item;
  const name = (status === "in_progress" && item.active_title) || title;
  const { textPrimary, textTertiary } = theme.color;
  return (
    <View
      style={[
        styles.line,
        boxStyle(parts.row, theme),
        { minHeight: parts.row?.h },
        position > 1 && boxStyle(parts.rowNext, theme),
      ]}
    >
      <PlanBadge status={status} position={position} live={live} />
      <Text
        numberOfLines={1}
        style={[
          styles.name,
          textStyle(parts.name?.text, theme),
          { color: status === "skipped" ? textTertiary : textPrimary },
        ]}
      >
        {oneLine(name)}
      </Text>
      <Outcome status={status} />
    </View>
  );
}

const OUTCOMES = new Map([
  ["completed", { label: textKey("Done"), colors: pillOf("successText", "successBg") }],
  ["failed", { label: textKey("Failed"), colors: pillOf("dangerText", "dangerBg") }],
  ["skipped", { label: textKey("Skipped"), colors: pillOf("textTertiary", "fill") }],
]);

function pillOf(text: keyof Theme["color"], ground: keyof Theme["color"]) {
  return { text, ground };
}

function Outcome({ status = "" }: { status: string | undefined }) {
  const theme = useTheme();
  const { t } = useT();
  const { pill } = pick(useSpec("run-plan")).parts;
  const outcome = OUTCOMES.get(status);
  if (!outcome) return null;
  const { text, ground } = outcome.colors;
  return (
    <View style={[boxStyle(pill, theme), { backgroundColor: theme.color[ground] }]}>
      <Text style={[textStyle(pill?.text, theme), { color: theme.color[text] }]}>
        {t(outcome.label)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: "row", alignItems: "center" },
  name: { flex: 1 },
});
