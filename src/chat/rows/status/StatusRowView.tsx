import { memo } from "react";
import { StyleSheet, Text } from "react-native";
import { useStore } from "zustand";
import { browserStyle, Icon, type IconName, pick, Spinner, useSpec, useTheme } from "@/design";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { HELPER_OFFLINE_MANUAL_LABEL_MSG, resumesByItself } from "@/timeline/labels/sessionState";
import { RuntimeNote } from "../../parts/RuntimeNote";
import { SysLine } from "../../parts/SysLine";
import { useChatActions } from "../chatActions";
import type { StatusRowViewProps } from "../rowProps";
import { rowText } from "./rowText";

/** What happened to the session, or to the computer that it runs on. */
export const StatusRowView = memo(function StatusRowView(props: StatusRowViewProps) {
  const { color } = useTheme();
  const translator = useT();
  const { onLink } = useChatActions();
  const { action, tone, variant } = props.row;
  if (variant === "runEnv") return <RunEnvNote {...props} />;
  return (
    <SysLine tone={tone === "warning" ? "warn" : undefined}>
      {rowText(props.row, translator)}
      {action ? "  " : null}
      {action ? (
        <Text
          role="link"
          style={[{ color: color.accentText }, styles.link]}
          onPress={() => onLink(action.url)}
        >
          {translator.zhEn(action.labelMsg)}
        </Text>
      ) : null}
    </SysLine>
  );
});

const styles = StyleSheet.create({ link: browserStyle({ whiteSpace: "nowrap" }) });

type Note = { title: string; body: string };

const NOTES: ReadonlyMap<string | undefined, Note> = new Map([
  [
    "upgrading",
    {
      title: textKey("Cloud computer is updating"),
      body: textKey("This turn retries automatically when it’s back, usually within 2 minutes."),
    },
  ],
  [
    "upgraded",
    {
      title: textKey("The update interrupted this turn"),
      body: textKey("Nothing was lost. Send it again to continue."),
    },
  ],
  [
    "dormant",
    {
      title: textKey("This session is asleep"),
      body: textKey("It went dormant after 30 min without activity. Sending a message wakes it."),
    },
  ],
]);

const ICONS: ReadonlyMap<string | undefined, IconName> = new Map([
  ["dormant", "moon"],
  ["helper_offline", "wifiOff"],
]);

function RunEnvNote({ row, canRetry }: StatusRowViewProps) {
  const { color } = useTheme();
  const translator = useT();
  const { sessionId, retry, onLink } = useChatActions();
  const { sessions } = useServices().stores;
  const resumes = useStore(sessions, ({ byId }) => resumesByItself(byId[sessionId]));
  const { icon } = pick(useSpec("chat-extras"), "rt-note-warn").parts;
  const { runEnv, action } = row;
  const size = icon?.icon?.size ?? 15;
  const note = NOTES.get(runEnv);
  // The log tells of a lost device, and the record alone whether the session then waits for a message.
  const msg = runEnv === "helper_offline" && !resumes ? HELPER_OFFLINE_MANUAL_LABEL_MSG : row.msg;
  const link = action && {
    label: translator.zhEn(action.labelMsg),
    onPress: () => onLink(action.url),
  };
  const resend = canRetry ? { label: translator.t("Resend"), onPress: retry } : undefined;
  return (
    <RuntimeNote
      icon={
        runEnv === "upgrading" ? (
          <Spinner size={size} />
        ) : (
          <Icon
            name={ICONS.get(runEnv) ?? "warn"}
            size={size}
            color={row.tone === "warning" ? color.warningText : color.textTertiary}
          />
        )
      }
      title={note ? translator.t(note.title) : rowText({ ...row, msg }, translator)}
      body={note && translator.t(note.body)}
      action={runEnv === "upgraded" ? resend : link}
    />
  );
}
