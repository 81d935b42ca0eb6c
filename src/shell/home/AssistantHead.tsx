import { StyleSheet, Text } from "react-native";
import { Icon, NeedsTag, pick, useShellSpec, useSpec, useTheme } from "@/design";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { HeadPress, SectionHead, SectionTitle } from "./SectionHead";

export type AssistantHeadProps = {
  /** How many sessions wait for an answer; nothing while that isn't known. */
  needs?: number;
  onOpen: () => void;
  /** Leads to those sessions. */
  onNeeds: () => void;
};

/** The first thing on home: whether a session needs the user. */
export function AssistantHead({ needs, onOpen, onNeeds }: AssistantHeadProps) {
  const { color } = useTheme();
  const { t, tf } = useT();
  const { asstIcon, calmSize } = useShellSpec().home;
  const { gap } = pick(useSpec("home-card"), "section").root;
  return (
    <SectionHead link={t("Chat")} onLink={onOpen}>
      <HeadPress
        role="button"
        onPress={onOpen}
        style={[styles.row, { gap: typeof gap === "number" ? gap : 8 }]}
      >
        <Icon name="message-ai-3-line" size={asstIcon} color={color.accentText} />
        <SectionTitle main>{t("Assistant")}</SectionTitle>
      </HeadPress>
      {needs ? (
        <HeadPress role="button" onPress={onNeeds} style={styles.row}>
          <NeedsTag
            label={tf(counted(needs, textKey("{n} needs input"), textKey("{n} need input")), {
              n: needs,
            })}
          />
        </HeadPress>
      ) : null}
      {needs === 0 ? (
        <Text style={{ fontSize: calmSize, color: color.textTertiary }}>{t("all good")}</Text>
      ) : null}
    </SectionHead>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: "row", alignItems: "center" } });
