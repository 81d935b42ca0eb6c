import { useImperativeHandle, useRef } from "react";
import { StyleSheet, type TextInput, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useStore } from "zustand";
import { keepFocus } from "@/common/views/keepFocus";
import { SendKey } from "@/common/views/SendKey";
import { useLastWordsInSight } from "@/common/voice/useLastWordsInSight";
import { boxStyle, Input, pick, side, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { drafts, selectDraft } from "@/services/remembered/drafts";
import { useSignedInService } from "@/services/useServices";
import { ComposerChipRow } from "./ComposerChipRow";
import type { ComposerProps } from "./composerProps";
import { queueEditBlock } from "./queueEditBlock";
import { RecordingRow } from "./RecordingRow";
import { placeholderOf, SEND_LABEL, sendButton, sendMode } from "./sendRules";
import { useKeyboardShown } from "./useKeyboardShown";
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
  return (
    <View
      style={[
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
      <View style={boxStyle({ radius: 28, ...root }, theme)}>
        <Input
          ref={input}
          look={parts.input?.text}
          multiline
          aria-label={t("Message")}
          value={text}
          onChangeText={setText}
          onFocus={() => {
            if (dictating) void voice?.stop();
          }}
          placeholder={t(dictating ? "Listening…" : placeholderOf(running))}
          style={[
            styles.input,
            boxStyle({ padding: parts.input?.padding }, theme),
            { minHeight: parts.input?.h ?? 22, maxHeight: wrap.parts.input?.maxHeight },
          ]}
        />
        <View style={[styles.row, boxStyle(wrap.parts.row, theme, { size: "h" })]} {...keepFocus}>
          {voice && recording ? (
            <RecordingRow
              voice={voice}
              attachments={attachments}
              hasContent={hasContent}
              onSend={send}
            />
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

const styles = StyleSheet.create({
  input: { textAlignVertical: "top" },
  row: { flexDirection: "row", alignItems: "center" },
});
