import { Text } from "react-native";
import { useStore } from "zustand";
import { RowStatus } from "@/common/views/RowStatus";
import { selectSession } from "@/core/stores/sessionsStore";
import { useSessionFetch, useSessionState } from "@/data/feed/useShellFeed";
import { Icon, pick, Spinner, SplitLine, textStyle, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import type { ToolPayload } from "@/timeline/payloads";
import { kidStatus, SUB_SESSION_MSG, spawnedKid } from "@/timeline/text/subSession";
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
  const { title, titleMsg, sessionId } = spawnedKid(tool);
  const session = useStore(useServices().stores.sessions, selectSession(sessionId ?? ""));
  // Lists leave out older and archived ones, and the panel leads only to those that are known.
  useSessionFetch(session ? undefined : sessionId);
  const state = useSessionState(sessionId);
  // The call is over as soon as the session has begun, which may have been cut off since.
  const { tone = "ok" } = kidStatus(session) ?? {};
  const isDone = tone === "ok" && session?.state !== "suspended";
  const name = titleMsg ? zhEn(titleMsg) : oneLine(title);
  return (
    <PressRow
      onPress={() => openPanel("subagents", tool.tool_call_id)}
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
        ) : isRunning(tool) ? (
          live && <Spinner size={13} />
        ) : (
          isDone && <Icon name="check" size={15} color={color.successText} />
        )}
      </SplitLine>
    </PressRow>
  );
}
