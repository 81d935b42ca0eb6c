import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { keepFocus } from "@/common/views/keepFocus";
import { SendKey } from "@/common/views/SendKey";
import { boxStyle, Input, pick, useMetrics, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";

type Props = {
  text: string;
  onChange: (text: string) => void;
  /** The service hasn't taken the last question yet. */
  busy: boolean;
  onSend: () => void;
};

export function AssistantComposer({ text, onChange, busy, onSend }: Props) {
  const theme = useTheme();
  const { t } = useT();
  const { pageX } = useMetrics();
  const [focused, setFocused] = useState(false);
  const { root, parts } = pick(useSpec("composer"), "idle");
  return (
    <View
      style={[
        styles.bar,
        boxStyle(root, theme),
        { marginHorizontal: pageX, borderColor: focused ? theme.color.accent : "transparent" },
      ]}
    >
      <Input
        look={parts.input?.text}
        multiline
        aria-label={t("Ask the assistant")}
        placeholder={t("Ask about your account or computer…")}
        value={text}
        onChangeText={onChange}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        style={styles.input}
      />
      <View style={styles.key} {...keepFocus}>
        <SendKey
          kind="send"
          size={40}
          label={t("Send")}
          disabled={busy || text.trim() === ""}
          onPress={onSend}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: "row", alignItems: "flex-end", gap: 8, borderWidth: 1 },
  key: { height: 48, justifyContent: "center" },
  input: {
    flex: 1,
    minHeight: 44,
    maxHeight: 120,
    paddingVertical: 10,
    paddingHorizontal: 8,
    textAlignVertical: "top",
  },
});
