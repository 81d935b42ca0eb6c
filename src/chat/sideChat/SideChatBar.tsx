import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useStore } from "zustand";
import { keepFocus } from "@/common/views/keepFocus";
import { SendKey } from "@/common/views/SendKey";
import { boxStyle, Input, PressPause, pick, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { useSignedInService } from "@/services/useServices";
import { selectDraft } from "../composer/drafts";
import { sideDrafts } from "./sideDrafts";

type Props = {
  sessionId: string;
  /** The side chat is open. */
  ready: boolean;
  /** An answer is under way. */
  running: boolean;
  onSend: (text: string) => void;
  onStop: () => void;
};

/** The side chat's message box. */
export function SideChatBar({ sessionId, ready, running, onSend, onStop }: Props) {
  const theme = useTheme();
  const { t } = useT();
  const texts = useSignedInService(sideDrafts);
  const text = useStore(texts.store, selectDraft(sessionId));
  const [focused, setFocused] = useState(false);
  // Stop appears where Send was.
  const [pause] = useState(() => new PressPause());
  const { root, parts } = pick(useSpec("composer"), "idle");
  const android = theme.skin === "android";
  const size = android ? 40 : 36;

  const send = () => {
    const question = texts.get(sessionId).trim();
    if (!question) return;
    texts.set(sessionId, "");
    pause.begin();
    onSend(question);
  };
  return (
    <View
      style={[
        styles.bar,
        boxStyle(root, theme),
        { borderColor: focused && android ? theme.color.accent : "transparent" },
      ]}
    >
      <Input
        look={parts.input?.text}
        multiline
        aria-label={t("Side chat message")}
        value={text}
        onChangeText={(next) => texts.set(sessionId, next)}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        placeholder={t("Ask about this conversation without interrupting the main task.")}
        style={styles.input}
      />
      <View style={styles.key} {...keepFocus}>
        {running ? (
          <SendKey
            kind="stop"
            glyph="icon"
            size={size}
            label={t("Stop side chat")}
            onPress={() => {
              if (!pause.on) onStop();
            }}
          />
        ) : (
          <SendKey
            kind="send"
            size={size}
            label={t("Send side chat")}
            disabled={!ready || text.trim() === ""}
            onPress={send}
          />
        )}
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
    maxHeight: 100,
    paddingVertical: 10,
    paddingHorizontal: 8,
    textAlignVertical: "top",
  },
});
