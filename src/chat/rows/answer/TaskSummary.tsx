import { memo, type ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { useStore } from "zustand";
import {
  boxStyle,
  Chevron,
  DiffStat,
  Icon,
  pick,
  Spinner,
  textStyle,
  useSpec,
  useTheme,
} from "@/design";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { selectRunningSubagents, selectSubagentIds } from "@/timeline/subagents/subagentsStore";
import { PressRow } from "../../parts/PressRow";
import { useChatActions } from "../chatActions";

export type TaskSummaryProps = { sessionId: string; files: number; add: number; del: number };

/** A summary of the work: the files that it changed, and the subagents that it started. */
export const TaskSummary = memo(function TaskSummary(props: TaskSummaryProps) {
  const { sessionId, files, add, del } = props;
  const theme = useTheme();
  const { t, tf } = useT();
  const { subagents } = useServices().stores;
  const all = useStore(subagents, selectSubagentIds(sessionId)).length;
  const running = useStore(subagents, selectRunningSubagents(sessionId));
  const { icon, label } = pick(useSpec("changes-row")).parts;
  if (files === 0 && all === 0) return null;

  const { color } = theme;
  const size = icon?.icon?.size;
  const done = all - running;
  const aside = textStyle({ ...label?.text, size: (label?.text?.size ?? 14) - 1 }, theme);
  return (
    <View
      role="group"
      aria-label={t("Task summary")}
      style={[styles.block, { borderColor: color.separator }]}
    >
      {files > 0 ? (
        <SummaryField
          tab="changes"
          icon={<Icon name="client-diff" size={size} color={color.textSecondary} />}
          label={tf(counted(files, textKey("Changed {n} file"), textKey("Changed {n} files")), {
            n: files,
          })}
          right={<DiffStat add={add} del={del} />}
        />
      ) : null}
      {running > 0 ? (
        <SummaryField
          tab="subagents"
          icon={<Spinner />}
          label={tf(
            counted(all, textKey("Started {n} sub-agent"), textKey("Started {n} sub-agents")),
            { n: all },
          )}
          right={
            <Text style={[aside, { color: color.textTertiary }]}>
              {done > 0
                ? tf("{done} done · {running} running", { done, running })
                : tf("{running} running", { running })}
            </Text>
          }
        />
      ) : null}
      {running === 0 && all > 0 ? (
        <SummaryField
          tab="subagents"
          icon={<Icon name="check" size={size} color={color.successText} />}
          label={tf(
            counted(all, textKey("{n} sub-agent finished"), textKey("{n} sub-agents finished")),
            { n: all },
          )}
        />
      ) : null}
    </View>
  );
});

type SummaryFieldProps = {
  /** The tab of the session's panel that has the details. */
  tab: string;
  icon: ReactNode;
  label: string;
  right?: ReactNode;
};

function SummaryField({ tab, icon, label, right }: SummaryFieldProps) {
  const theme = useTheme();
  const { openPanel } = useChatActions();
  const { root, parts } = pick(useSpec("changes-row"));
  return (
    <PressRow
      onPress={() => openPanel(tab)}
      style={[styles.field, boxStyle(root, theme), { minHeight: root.h }]}
    >
      <View style={[styles.icon, { width: parts.icon?.w }]}>{icon}</View>
      <Text numberOfLines={1} style={[styles.label, textStyle(parts.label?.text, theme)]}>
        {label}
      </Text>
      {right}
      <Chevron size={parts.chevron?.icon?.size} color={theme.color.textQuaternary} />
    </PressRow>
  );
}

const styles = StyleSheet.create({
  block: { marginTop: 6, marginBottom: 4, borderTopWidth: 0.5 },
  field: { borderRadius: 0 },
  icon: { alignItems: "center" },
  label: { flex: 1 },
});
