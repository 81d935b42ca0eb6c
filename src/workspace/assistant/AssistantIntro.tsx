/*
 * Fills the sheet before a conversation exists, with a greeting and chips of suggested questions
 * that depend on the plan. If the status says the assistant is unavailable, the reason and any
 * guidance from the service stand above the chips, which stay pressable. Pressing a chip asks its
 * question right away, without passing through the draft.
 */
import { ScrollView, StyleSheet, Text, View } from "react-native";
import type { AssistantStatus } from "@/core/contract/assistant";
import type { PlusUi } from "@/data/plan/plusSource";
import { Caption, Chip, IconBadge, pick, textStyle, useMetrics, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { suggestionsFor, unavailableKey } from "./assistantTexts";

type Props = {
  /**
   * Undefined means not known yet, and then no warning is shown.
   */
  status: AssistantStatus | undefined;
  plan: PlusUi | undefined;
  /**
   * Gets the translated question, the same words as on the chip, not the key they are looked up
   * by.
   */
  onAsk: (question: string) => void;
};

/** Before the first question: what could be asked, or why nobody would answer. */
export function AssistantIntro({ status, plan, onAsk }: Props) {
  const theme = useTheme();
  const { t } = useT();
  const { pageX } = useMetrics();
  const { title } = pick(useSpec("sheet"), "large").parts;
  // Taps that a chip handles work at once while the keyboard is open, instead of only closing it.
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode="on-drag"
      nestedScrollEnabled
      contentContainerStyle={[styles.page, { paddingHorizontal: pageX }]}
    >
      <IconBadge icon="message-ai-3-line" tone="accent" shape="tile" size={56} />
      <Text role="heading" style={[textStyle(title?.text, theme), styles.centred]}>
        {t("How can I help?")}
      </Text>
      {status && !status.available ? (
        <View style={styles.notes}>
          <Caption center tone="warning">
            {t(unavailableKey(status.reason))}
          </Caption>
          {status.static_guidance?.map((text) => (
            <Caption key={text} center>
              {text}
            </Caption>
          ))}
        </View>
      ) : null}
      <View style={styles.chips}>
        {suggestionsFor(plan).map((text) => (
          <Chip key={text} label={t(text)} onPress={() => onAsk(t(text))} />
        ))}
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: {
    flexGrow: 1,
    justifyContent: "center",
    alignItems: "center",
    gap: 16,
    paddingVertical: 24,
  },
  centred: { textAlign: "center" },
  notes: { gap: 8 },
  chips: { alignItems: "center", gap: 12, maxWidth: "100%" },
});
