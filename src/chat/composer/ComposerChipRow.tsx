import type { ReactNode } from "react";
import { Keyboard, StyleSheet, View } from "react-native";
import { useT } from "@/i18n/useT";
import { ComposerChip } from "./ComposerChip";
import { ContextRing } from "./ContextRing";
import type { ComposerProps } from "./composerProps";
import { contextFraction } from "./sendRules";

type Props = Pick<
  ComposerProps,
  "permission" | "model" | "voice" | "contextUsed" | "contextWindow"
> & {
  attachChip?: ReactNode;
  /** The send or stop button, at the end of the row. */
  children: ReactNode;
};

/** What the row below the input holds while nothing is being recorded. */
export function ComposerChipRow({
  attachChip,
  permission,
  model,
  voice,
  contextUsed,
  contextWindow,
  children,
}: Props) {
  const { t } = useT();
  const fraction = contextFraction(contextUsed, contextWindow);
  return (
    <>
      {attachChip}
      {permission ? (
        <ComposerChip
          icon={permission.icon}
          label={`${t("Permissions")}: ${permission.title}`}
          tone={permission.warning ? "full" : undefined}
          onPress={permission.onOpen}
        />
      ) : null}
      {model ? (
        <ComposerChip
          icon={model.icon}
          iconSize={18}
          label={`${t("Select model")}: ${model.title}`}
          onPress={model.onOpen}
        />
      ) : null}
      {fraction !== undefined && contextUsed && contextWindow ? (
        <ContextRing fraction={fraction} used={contextUsed} total={contextWindow} />
      ) : null}
      <View style={styles.spacer} />
      {voice ? (
        <ComposerChip
          icon="mic"
          label={t(voice.dictates ? "Voice input" : "Start recording")}
          onPress={() => {
            Keyboard.dismiss();
            voice.start();
          }}
        />
      ) : null}
      {children}
    </>
  );
}

const styles = StyleSheet.create({ spacer: { flex: 1 } });
