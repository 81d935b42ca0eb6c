import { Text } from "react-native";
import { useNavigation } from "@/common/navigation/useNavigation";
import { RowStatus } from "@/common/views/RowStatus";
import { useSessionState } from "@/data/feed/useShellFeed";
import { Icon, pick, Spinner, SplitLine, textStyle, useSpec, useTheme } from "@/design";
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
  const navigation = useNavigation();
  const { openPanel } = useChatActions();
  const { root, parts } = pick(useSpec("run-action"), "action");
  const { color } = theme;
  const { title, titleMsg, sessionId } = spawnedKid(tool);
  // The call is over as soon as the session has begun.
  const state = useSessionState(sessionId);
  const name = titleMsg ? zhEn(titleMsg) : oneLine(title);
  const show = () => {
    if (!sessionId) openPanel("subagents", tool.tool_call_id);
    // A double press would open it twice.
    else if (navigation.isFocused()) navigation.push("Chat", { sessionId, title: name });
  };
  return (
    <PressRow
      onPress={show}
      style={{ gap: typeof root.gap === "number" ? root.gap + 1 : undefined }}
    >
      <Icon name="subagent" size={20} color={color.textSecondary} />
      <SplitLine
        start={
          <Text
            numberOfLines={1}
            style={[textStyle(parts.label?.text, theme), { color: color.textPrimary }]}
          >
            {`${zhEn(SUB_SESSION_MSG)} · ${name}`}
          </Text>
        }
      >
        {state ? (
          <RowStatus state={state} />
        ) : isFailed(tool) ? (
          <Icon name="warn" size={15} color={color.warningText} />
        ) : !isRunning(tool) ? (
          <Icon name="check" size={15} color={color.successText} />
        ) : live ? (
          <Spinner size={13} />
        ) : null}
      </SplitLine>
    </PressRow>
  );
}
