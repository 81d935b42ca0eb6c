import { useImperativeHandle, useRef } from "react";
import { StyleSheet, type TextInput, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useStore } from "zustand";
import { keepFocus } from "@/common/views/keepFocus";
import { SendKey } from "@/common/views/SendKey";
import { useLastWordsInSight } from "@/common/voice/useLastWordsInSight";
import { boxStyle, Input, pick, side, useKeyboardShown, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { drafts, selectDraft } from "@/services/remembered/drafts";
import { useSignedInService } from "@/services/useServices";
import { ComposerChipRow } from "./ComposerChipRow";
import type { ComposerProps } from "./composerProps";
import { queueEditBlock } from "./queueEditBlock";
import { RecordingRow } from "./RecordingRow";
import { placeholderOf, SEND_LABEL, sendButton, sendMode } from "./sendRules";
import { useSendMessage } from "./useSendMessage";
import { useStopTurn } from "./useStopTurn";

/** The message box of a session. Its text is kept in `drafts`, so it survives an unmount. */
export function Composer({
  sessionId,
  running,
  steerSupported,
  delivery,
  contextUsed,
  contextWindow,
  blocked,
  above,
  onFocus,
  onSent,
  ref,
  permission,
  model,
  attachments,
  voice,
  SlashPanel,
}: ComposerProps) {
  const theme = useTheme();
  const { t } = useT();
  const texts = useSignedInService(drafts);
  const text = useStore(texts.store, selectDraft(sessionId));
  const input = useRef<TextInput>(null);
  const { stop, stopping, onSent: holdStop } = useStopTurn(sessionId);
  const { bottom } = useSafeAreaInsets();
  const keyboardShown = useKeyboardShown();

  const recording = voice?.recording ?? false;
  const dictating = recording && voice?.dictates === true;
  useLastWordsInSight(input, text, dictating);
  const hasContent = text.trim() !== "" || (attachments?.count ?? 0) > 0;
  const mode = sendMode(running, steerSupported, delivery);
  const send = useSendMessage({
    sessionId,
    mode,
    attachments,
    blocked,
    onSent() {
      holdStop();
      onSent?.();
    },
  });

  const setText = (next: string) => texts.set(sessionId, next);
  const focus = () => input.current?.focus();

  useImperativeHandle(ref, () => ({
    fill(filled, append) {
      texts.fill(sessionId, filled, append);
      requestAnimationFrame(focus);
    },
    restoreBlock: (refs) => queueEditBlock(attachments, refs),
    focus,
  }));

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
          ref={input}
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
              permission={permission}
              model={model}
              contextUsed={contextUsed}
              contextWindow={contextWindow}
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
