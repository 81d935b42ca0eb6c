import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { dispAddr } from "@/common/format/dispAddr";
import { Button, Icon, type IconName, Spinner, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { chatErrorText } from "../../session/chatErrorText";
import type { PreviewState } from "./previewBrowser";

type Props = {
  state: PreviewState;
  /** The page is on its way to the system's browser. */
  leaving: boolean;
  onRetry: () => void;
  onOpenExternal: () => void;
};

/** What lies over the page's place as long as there is no page. */
export function PreviewCover({ state, leaving, onRetry, onOpenExternal }: Props) {
  const translator = useT();
  const { t, tf } = translator;
  const { target, phase, ports, portsFailed, failure } = state;
  const retry = <Action title={t("Retry now")} onPress={onRetry} />;

  if (target === undefined && (ports || portsFailed)) {
    return (
      <PvState
        icon="globe"
        title={t("Nothing to preview yet")}
        body={t("When the agent starts a dev server, its pages show up here.")}
      />
    );
  }
  if (target === undefined || phase === "opening" || phase === "preparing") {
    return (
      <PvState
        icon="lock"
        title={t("Preparing a secure connection…")}
        body={t("It retries automatically. You can go back to the conversation.")}
        action={target === undefined ? undefined : retry}
      />
    );
  }
  if (phase === "fail") {
    return (
      <PvState
        icon="wifiOff"
        title={t("Can’t connect right now")}
        body={
          failure === undefined
            ? t("The dev server may have stopped, or the page limits embedded access.")
            : chatErrorText(failure, translator)
        }
        action={retry}
      />
    );
  }
  if (phase === "block") {
    return (
      <PvState
        icon="nosign"
        title={t("This page can’t be embedded")}
        body={t(
          "Only pages from this task’s cloud computer open here. Open other sites in your browser.",
        )}
        action={
          <Action
            title={tf("Open in {browser}", { browser: t("browser") })}
            onPress={onOpenExternal}
            busy={leaving}
          />
        }
      />
    );
  }
  if (phase === "noproject") {
    return (
      <PvState
        icon="globe"
        title={dispAddr(target)}
        body={t("This conversation can’t preview cloud computer ports")}
      />
    );
  }
  return null;
}

type PvStateProps = { icon: IconName; title: string; body?: string; action?: ReactNode };

function PvState({ icon, title, body, action }: PvStateProps) {
  const { color, type } = useTheme();
  return (
    <View style={[styles.cover, { backgroundColor: color.canvas }]}>
      <Icon name={icon} size={36} color={color.textTertiary} />
      <Text numberOfLines={2} style={[type.stateTitle, styles.text]}>
        {title}
      </Text>
      {body ? <Text style={[type.stateBody, styles.text]}>{body}</Text> : null}
      {action}
    </View>
  );
}

type ActionProps = { title: string; onPress: () => void; busy?: boolean };

function Action({ title, onPress, busy }: ActionProps) {
  return (
    <Button
      title={title}
      variant="secondary"
      size="small"
      onPress={onPress}
      disabled={busy}
      icon={busy ? <Spinner size={14} /> : undefined}
      style={styles.action}
    />
  );
}

const styles = StyleSheet.create({
  cover: {
    position: "absolute",
    inset: 0,
    alignItems: "center",
    justifyContent: "center",
    gap: 8,
    padding: 32,
  },
  text: { textAlign: "center" },
  action: { marginTop: 8 },
});
