import { memo } from "react";
import { StyleSheet, Text } from "react-native";
import { useStore } from "zustand";
import { Chevron, Icon, pick, textStyle, useSpec, useTheme } from "@/design";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { stepLabelMsg } from "@/timeline/labels/stepLabel";
import { selectSubagent } from "@/timeline/subagents/subagentsStore";
import { subagentFinished } from "@/timeline/subagents/subagentView";
import { oneLine } from "../../parts/oneLine";
import { PressRow } from "../../parts/PressRow";
import { Shimmer } from "../../parts/Shimmer";
import { useChatActions } from "../chatActions";
import type { SubagentRowViewProps } from "../rowProps";
import { isRunning } from "./toolCall";

/** One subagent. The first of several that were started in a row stands for all of them. */
export const SubagentRowView = memo(function SubagentRowView({ row, live }: SubagentRowViewProps) {
  const theme = useTheme();
  const { tf, zhEn } = useT();
  const { openPanel, sessionId } = useChatActions();
  const { icon, label } = pick(useSpec("run-action"), "action").parts;
  const { time } = pick(useSpec("run-head"), "live").parts;
  const { chevron } = pick(useSpec("changes-row")).parts;
  const { color } = theme;

  const { tool, toolCallId, group } = row;
  // A call may have been cut off, or work on in the background when its run has ended.
  const atWork = useStore(useServices().stores.subagents, (state) =>
    (group ?? [toolCallId]).find((id) => {
      const subagent = selectSubagent(sessionId, id)(state);
      return subagent ? !subagentFinished(subagent.status) : live && isRunning(tool);
    }),
  );
  const running = atWork !== undefined;
  const name =
    group && atWork !== toolCallId
      ? tf("{n} sub-agents", { n: group.length })
      : oneLine(zhEn(stepLabelMsg(tool)));
  const text = [styles.name, textStyle(label?.text, theme)];
  return (
    <PressRow onPress={() => openPanel("subagents", toolCallId)}>
      <Icon
        name="subagent"
        size={icon?.icon?.size}
        color={running ? color.textPrimary : color.textTertiary}
      />
      {running ? (
        <Shimmer style={[text, { color: color.textPrimary }]}>{name}</Shimmer>
      ) : (
        <Text numberOfLines={1} style={[text, { color: color.textTertiary }]}>
          {name}
        </Text>
      )}
      <Text style={textStyle(time?.text, theme)}>
        {tf(counted(row.stepCount, textKey("{n} step"), textKey("{n} steps")), {
          n: row.stepCount,
        })}
      </Text>
      <Chevron size={chevron?.icon?.size} color={color.textQuaternary} />
    </PressRow>
  );
});

const styles = StyleSheet.create({ name: { flex: 1 } });
