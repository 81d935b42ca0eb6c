import { Platform, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { keepFocus } from "@/common/views/keepFocus";
import { SendKey } from "@/common/views/SendKey";
import { boxStyle, Input, pick, side, useKeyboardShown, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { ComposerChipRow } from "./ComposerChipRow";
import type { ComposerProps } from "./composerProps";
import { RecordingRow } from "./RecordingRow";
import { placeholderOf, SEND_LABEL, sendButton } from "./sendRules";
import { useComposer } from "./useComposer";

/** The message box of a session. Its text is kept in `drafts`, so it survives an unmount. */
export function Composer(props: ComposerProps) {
  const { sessionId, running, above, onFocus, attachments, voice, SlashPanel } = props;
  const theme = useTheme();
  const { t } = useT();
  const {
    inputRef,
    caret,
    text,
    setText,
    focus,
    recording,
    dictating,
    hasContent,
    mode,
    send,
    stop,
    stopping,
  } = useComposer(props);
  const { bottom } = useSafeAreaInsets();
  const keyboardShown = useKeyboardShown();

  const wrap = pick(useSpec("composer-wrap"));
  const { root, parts } = pick(useSpec("composer"), running ? "running" : "idle");
  const edge = side(wrap.root.padding, 2) ?? 26;
  const oneLine = (parts.input?.h ?? 22) + aboveAndBelow(parts.input?.padding);
  const lowest = oneLine + (wrap.parts.row?.h ?? 0) + aboveAndBelow(root.padding);
  return (
    <View
      style={[
        styles.yielding,
        boxStyle(wrap.root, theme),
        { paddingBottom: keyboardShown ? edge / 2 : Math.max(edge, bottom) },
      ]}
    >
      {above}
      {SlashPanel && !recording ? (
        <SlashPanel
          sessionId={sessionId}
          text={text}
          onPick={(picked) => {
            // Else Android's keyboards go on with the word that they were composing. What stands there
            // already wouldn't be written again.
            if (Platform.OS === "android" && picked !== text) inputRef.current?.clear();
            setText(picked);
            focus();
          }}
        />
      ) : null}
      {attachments?.tray}
      <View
        style={[styles.yielding, boxStyle({ radius: 28, ...root }, theme), { minHeight: lowest }]}
      >
        <Input
          {...caret}
          ref={inputRef}
          look={parts.input?.text}
          multiline
          aria-label={t("Message")}
          value={text}
          onChangeText={setText}
          onFocus={() => {
            if (dictating) void voice?.stop();
            onFocus?.();
          }}
          placeholder={t(dictating ? "Listening…" : placeholderOf(running))}
          style={[
            styles.input,
            styles.yielding,
            boxStyle({ padding: parts.input?.padding }, theme),
            { minHeight: oneLine, maxHeight: wrap.parts.input?.maxHeight },
          ]}
        />
        <View style={[styles.row, boxStyle(wrap.parts.row, theme, { size: "h" })]} {...keepFocus}>
          {voice && recording ? (
            <RecordingRow voice={voice} hasContent={hasContent} onSend={send} />
          ) : (
            <ComposerChipRow
              attachChip={attachments?.chip}
              permission={props.permission}
              model={props.model}
              contextUsed={props.contextUsed}
              contextWindow={props.contextWindow}
              voice={voice}
            >
              {sendButton(running, hasContent) === "stop" ? (
                <SendKey kind="stop" label={t("Stop")} disabled={stopping} onPress={stop} />
              ) : (
                <SendKey
                  kind="send"
                  label={t(SEND_LABEL[mode])}
                  disabled={!hasContent}
                  onPress={() => send()}
                />
              )}
            </ComposerChipRow>
          )}
        </View>
      </View>
    </View>
  );
}

/** How much height a padding takes. */
const aboveAndBelow = (padding: Parameters<typeof side>[0]) =>
  (side(padding, 0) ?? 0) + (side(padding, 2) ?? 0);

const styles = StyleSheet.create({
  // Above the keyboard of a small phone a long draft gives way, so that the buttons below it stay in
  // sight.
  yielding: { flexShrink: 1 },
  input: { textAlignVertical: "top" },
  row: { flexDirection: "row", alignItems: "center" },
});
