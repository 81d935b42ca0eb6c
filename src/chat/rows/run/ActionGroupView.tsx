import { memo, useState } from "react";
import { StyleSheet, Text, View } from "react-native";
import { boxStyle, DiffStat, Icon, pick, textStyle, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { stepHeadingMsg } from "@/timeline/labels/stepHeading";
import { stepLabelMsg } from "@/timeline/labels/stepLabel";
import { oneLine } from "../../parts/oneLine";
import { PressRow } from "../../parts/PressRow";
import { Shimmer } from "../../parts/Shimmer";
import type { ActionGroupViewProps } from "../rowProps";
import { SpawnCard } from "./SpawnCard";
import { ToolLine } from "./ToolLine";
import { isFailed, isRunning, toolIcon } from "./toolCall";

/** A step of the agent; opened, with all its tool calls. */
export const ActionGroupView = memo(function ActionGroupView(props: ActionGroupViewProps) {
  const { row, live } = props;
  return row.spawn ? (
    row.tools.map((tool) => <SpawnCard key={tool.tool_call_id} tool={tool} live={live} />)
  ) : (
    <StepView {...props} />
  );
});

function StepView({ row, live, room = 0 }: ActionGroupViewProps) {
  const theme = useTheme();
  const { t, zhEn } = useT();
  const [expanded, setExpanded] = useState(false);
  const [openTool, setOpenTool] = useState<string>();
  const { tools, step } = row;
  const { color } = theme;
  const { icon, label } = pick(useSpec("run-action"), "action").parts;
  const body = pick(useSpec("run-tools")).root;

  // A step that ended has no running call, whatever the last event of one says.
  const ended = !live || step?.status === "completed" || step?.status === "failed";
  const running = ended ? undefined : tools.find(isRunning);
  const warn = !running && tools.some(isFailed);
  const [first] = tools;
  const titleMsg = stepHeadingMsg(step, tools) ?? (first && stepLabelMsg(first));
  const iconSize = icon?.icon?.size ?? 18;
  const tint = running ? color.textPrimary : warn ? color.warningText : color.textTertiary;
  const text = textStyle(label?.text, theme);
  return (
    <>
      <PressRow
        onPress={() => setExpanded(!expanded)}
        expanded={expanded}
        hitSlop={room > 0 ? { bottom: room } : undefined}
      >
        <View style={[styles.icon, { width: icon?.w ?? iconSize, height: icon?.h ?? iconSize }]}>
          {expanded ? (
            <View style={styles.open}>
              <Icon name="chevron" size={iconSize - 3} color={tint} />
            </View>
          ) : (
            <Icon name={toolIcon(running ?? first)} size={iconSize} color={tint} />
          )}
        </View>
        {running ? (
          <Shimmer style={[styles.label, text, { color: color.textPrimary }]}>
            {oneLine(zhEn(stepLabelMsg(running)))}
          </Shimmer>
        ) : (
          <Text
            numberOfLines={1}
            style={[styles.label, text, { color: warn ? color.textSecondary : color.textTertiary }]}
          >
            {titleMsg ? oneLine(zhEn(titleMsg)) : t("Steps")}
          </Text>
        )}
        {running ? null : <DiffStat add={step?.added} del={step?.removed} />}
      </PressRow>
      {expanded ? (
        <View style={boxStyle(body, theme, { margin: true })}>
          {tools.map((tool) => (
            <ToolLine
              key={tool.tool_call_id}
              tool={tool}
              times={row.toolTimes}
              live={running !== undefined && isRunning(tool)}
              open={openTool === tool.tool_call_id}
              onToggle={() =>
                setOpenTool(openTool === tool.tool_call_id ? undefined : tool.tool_call_id)
              }
            />
          ))}
          {step?.result_text ? (
            <Text style={[text, styles.result, { color: color.textTertiary }]}>
              {step.result_text}
            </Text>
          ) : null}
        </View>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  icon: { alignItems: "center", justifyContent: "center" },
  open: { transform: [{ rotate: "90deg" }] },
  label: { flex: 1 },
  result: { marginVertical: 4 },
});
