import { StyleSheet, Text } from "react-native";
import { Icon, pick, Spinner, textStyle, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import type { ToolPayload } from "@/timeline/payloads";
import { SUB_SESSION_MSG, spawnedKid } from "@/timeline/text/subSession";
import { oneLine } from "../../parts/oneLine";
import { PressRow } from "../../parts/PressRow";
import { useChatActions } from "../chatActions";
import { isFailed, isRunning } from "./toolCall";

/** A session of its own that the agent started. */
export function SpawnCard({ tool, live }: { tool: ToolPayload; live: boolean }) {
  const theme = useTheme();
  const { zhEn } = useT();
  const { openPanel } = useChatActions();
  const { root, parts } = pick(useSpec("run-action"), "action");
  const { color } = theme;
  const { title, titleMsg } = spawnedKid(tool);
  const name = titleMsg ? zhEn(titleMsg) : oneLine(title);
  const show = () => openPanel("subagents", tool.tool_call_id);
  return (
    <PressRow
      onPress={show}
      style={{ gap: typeof root.gap === "number" ? root.gap + 1 : undefined }}
    >
      <Icon name="subagent" size={20} color={color.textSecondary} />
      <Text
        numberOfLines={1}
        style={[styles.name, textStyle(parts.label?.text, theme), { color: color.textPrimary }]}
      >
        {`${zhEn(SUB_SESSION_MSG)} · ${name}`}
      </Text>
      {isFailed(tool) ? (
        <Icon name="warn" size={15} color={color.warningText} />
      ) : !isRunning(tool) ? (
        <Icon name="check" size={15} color={color.successText} />
      ) : live ? (
        <Spinner size={13} />
      ) : null}
    </PressRow>
  );
}

const styles = StyleSheet.create({ name: { flex: 1 } });
