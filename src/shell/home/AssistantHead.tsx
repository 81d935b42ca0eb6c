import { StyleSheet, Text } from "react-native";
import {
  Icon,
  NeedsTag,
  Pressable,
  pick,
  rippleOf,
  useShellSpec,
  useSpec,
  useTheme,
} from "@/design";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { SectionHead, SectionTitle } from "./SectionHead";

export type AssistantHeadProps = {
  /** How many sessions wait for an answer; nothing while that isn't known. */
  needs?: number;
  onOpen: () => void;
};

/** The first thing on home: whether a session needs the user. */
export function AssistantHead({ needs, onOpen }: AssistantHeadProps) {
  const theme = useTheme();
  const { t, tf } = useT();
  const { asstIcon, calmSize } = useShellSpec().home;
  const { gap } = pick(useSpec("home-card"), "section").root;
  return (
    <SectionHead link={t("Chat")} onLink={onOpen}>
      <Pressable
        role="button"
        onPress={onOpen}
        ripple={rippleOf(theme, undefined, "strong")}
        style={({ pressed }) => [
          styles.row,
          { gap: typeof gap === "number" ? gap : 8, minHeight: theme.metrics.hit },
          pressed && theme.skin === "ios" && styles.pressed,
        ]}
      >
        <Icon name="message-ai-3-line" size={asstIcon} color={theme.color.accentText} />
        <SectionTitle main>{t("Assistant")}</SectionTitle>
      </Pressable>
      {needs ? (
        <NeedsTag
          label={tf(counted(needs, textKey("{n} needs input"), textKey("{n} need input")), {
            n: needs,
          })}
        />
      ) : null}
      {needs === 0 ? (
        <Text style={{ fontSize: calmSize, color: theme.color.textTertiary }}>{t("all good")}</Text>
      ) : null}
    </SectionHead>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  pressed: { opacity: 0.6 },
});
