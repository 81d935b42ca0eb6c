import { ScrollView, StyleSheet, Text, View } from "react-native";
import { useAction } from "@/common/load/useAction";
import { useListBottom } from "@/common/views/useListBottom";
import { Icon, LongText, Spinner, showToast, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import type { SubagentView } from "@/timeline/subagents/subagentsResult";
import { Markdown } from "../../markdown/Markdown";
import { useOpenLink } from "../../rows/useOpenLink";
import { chatErrorText } from "../../session/chatErrorText";
import { inTime } from "../../session/inTime";
import { LogBlock, PanelNote, PanelTextButton, usePanelGutter } from "../panelParts";
import { EndMark } from "./EndMark";

type Props = {
  sessionId: string;
  subagent: SubagentView;
  canStop: boolean;
  onClose: () => void;
};

/** What one sub-agent was told, did and found, to read. */
export function SubagentDetail({ sessionId, subagent, canStop, onClose }: Props) {
  const { id, task, taskMsg, brief, steps, result } = subagent;
  const { t, zhEn } = useT();
  const { api, runtime } = useServices();
  const openLink = useOpenLink(sessionId);
  const { color, fonts, type } = useTheme();
  const paddingHorizontal = usePanelGutter();
  const paddingBottom = useListBottom(24);

  // Its new state comes with the session's events.
  const stop = useAction(
    async () => {
      await inTime(runtime.scheduler, (options) =>
        api.call("session.StopSubagent", { session_id: sessionId, tool_call_id: id }, options),
      );
      showToast(t("Stopping…"));
    },
    { failed: chatErrorText },
  );
  return (
    <ScrollView
      nestedScrollEnabled
      contentContainerStyle={[styles.column, { paddingHorizontal, paddingBottom }]}
    >
      <PanelTextButton icon="back" label={t("All sub-agents")} onPress={onClose} />
      <View style={styles.title}>
        <Icon name="subagent" size={20} color={color.textPrimary} />
        <Text style={[type.stateTitle, styles.grow]}>
          {(taskMsg ? zhEn(taskMsg) : task) || t("Sub-agent")}
        </Text>
        <Text style={type.caption}>{t("Read only")}</Text>
      </View>
      {brief ? <LongText style={[type.message, styles.strong]}>{brief}</LongText> : null}
      {steps.length === 0 ? null : (
        <LogBlock>
          {steps.map(({ key, status, textMsg }) => (
            <View key={key} style={styles.step}>
              {status === "run" ? <Spinner size={14} /> : <EndMark failed={status === "failed"} />}
              <Text
                numberOfLines={1}
                style={[
                  styles.grow,
                  styles.stepText,
                  { color: color.textSecondary, fontFamily: fonts.mono },
                ]}
              >
                {zhEn(textMsg)}
              </Text>
            </View>
          ))}
        </LogBlock>
      )}
      {result ? (
        <Markdown markdown={result} hash={`${id}:${result.length}`} onLink={openLink} />
      ) : null}
      {canStop ? (
        <PanelTextButton
          tone="danger"
          icon="stop"
          label={t("Stop this sub-agent")}
          onPress={stop.run}
        />
      ) : null}
      <PanelNote>{t("To change what it does, tell the main session.")}</PanelNote>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  column: { gap: 12 },
  title: { flexDirection: "row", alignItems: "center", gap: 12 },
  grow: { flex: 1 },
  strong: { fontWeight: "600" },
  step: { flexDirection: "row", alignItems: "center", gap: 8, minHeight: 28 },
  stepText: { fontSize: 12.5 },
});
