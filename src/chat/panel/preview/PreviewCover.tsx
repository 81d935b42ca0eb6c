import type { ReactNode } from "react";
import { ScrollView, StyleSheet, Text } from "react-native";
import { dispAddr } from "@/common/format/dispAddr";
import { BalancedText, Button, Icon, type IconName, Spinner, useTheme } from "@/design";
import type { Translator } from "@/i18n/translator";
import { useT } from "@/i18n/useT";
import { chatErrorText } from "../../session/chatErrorText";
import type { PreviewState } from "./previewBrowser";

type Props = {
  state: PreviewState;
  background: string;
  /** The page is on its way to the system's browser. */
  leaving: boolean;
  onRetry: () => void;
  onOpenExternal: () => void;
};

/** What lies over the page's place as long as there is no page. */
export function PreviewCover({ state, background, leaving, onRetry, onOpenExternal }: Props) {
  const translator = useT();
  const { t } = translator;
  const cover = coverOf(state, translator);
  if (!cover) return null;
  const { action, ...texts } = cover;
  return (
    <ScrollView
      nestedScrollEnabled
      keyboardShouldPersistTaps="handled"
      style={[styles.cover, { backgroundColor: background }]}
      contentContainerStyle={styles.column}
    >
      <PvState
        {...texts}
        action={
          action ? (
            <Button
              variant="secondary"
              size="small"
              title={action === "retry" ? t("Retry now") : t("Open in browser")}
              onPress={action === "retry" ? onRetry : onOpenExternal}
              disabled={leaving}
              icon={leaving ? <Spinner size={14} /> : undefined}
              style={styles.action}
            />
          ) : null
        }
      />
    </ScrollView>
  );
}

type PvStateProps = { icon: IconName; title: string; body: string; action: ReactNode };

function PvState({ icon, title, body, action }: PvStateProps) {
  const { color, type } = useTheme();
  return (
    <>
      <Icon name={icon} size={36} color={color.textTertiary} />
      <Text numberOfLines={2} style={[type.stateTitle, styles.text]}>
        {title}
      </Text>
      <BalancedText style={[type.stateBody, styles.text]}>{body}</BalancedText>
      {action}
    </>
  );
}

type Cover = { icon: IconName; title: string; body: string; action?: "retry" | "outside" };

function coverOf(state: PreviewState, translator: Translator): Cover | undefined {
  const { t } = translator;
  const { target, phase, ports, failure } = state;
  if (target === undefined && ports) {
    return {
      icon: "globe",
      title: t("Nothing to preview yet"),
      body: t("When the agent starts a dev server, its pages show up here."),
    };
  }
  if (phase === "opening" || phase === "preparing") {
    return {
      icon: "lock",
      title: t("Preparing a secure connection…"),
      body: t("It retries automatically. You can go back to the conversation."),
      action: target === undefined ? undefined : "retry",
    };
  }
  if (phase === "fail") {
    return {
      icon: "wifiOff",
      title: t("Can’t connect right now"),
      body:
        failure === undefined
          ? t("The dev server may have stopped, or the page limits embedded access.")
          : chatErrorText(failure, translator),
      action: "retry",
    };
  }
  if (phase === "block") {
    return {
      icon: "nosign",
      title: t("This page can’t be embedded"),
      body: t(
        "Only pages from this task’s cloud computer open here. Open other sites in your browser.",
      ),
      action: "outside",
    };
  }
  if (phase === "noproject") {
    return {
      icon: "globe",
      title: dispAddr(target),
      body: t("This conversation can’t preview cloud computer ports"),
    };
  }
  return undefined;
}

const styles = StyleSheet.create({
  cover: { position: "absolute", inset: 0 },
  column: {
    flexGrow: 1,
    alignItems: "center",
    justifyContent: "center",
    gap: 8,
    paddingHorizontal: 32,
    paddingVertical: 16,
  },
  text: { textAlign: "center" },
  action: { marginTop: 8 },
});
