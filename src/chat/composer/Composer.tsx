import { useImperativeHandle, useRef } from "react";
import { Keyboard, StyleSheet, type TextInput, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useStore } from "zustand";
import { SendKey } from "@/common/views/SendKey";
import { useLastWordsInSight } from "@/common/voice/useLastWordsInSight";
import { boxStyle, Input, pick, showToast, side, useSpec, useTheme } from "@/design";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { useServices, useSignedInService } from "@/services/useServices";
import { queueEditBlock } from "../attachments/queuedAttachments";
import { ComposerChip } from "./ComposerChip";
import { ContextRing } from "./ContextRing";
import type { ComposerProps } from "./composerProps";
import { drafts, selectDraft } from "./drafts";
import { keepFocus } from "./keepFocus";
import { RecordingRow } from "./RecordingRow";
import { contextFraction, placeholderOf, SEND_LABEL, sendButton, sendMode } from "./sendRules";
import { useKeyboardShown } from "./useKeyboardShown";
import { useStopTurn } from "./useStopTurn";

const NOT_UPLOADED = {
  uploading: textKey("Wait for attachments to finish uploading"),
  failed: textKey("Retry or remove the attachments that didn’t upload"),
};

/** The message box of a session. What is written in it belongs to the session, not to the view. */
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
  const { outbox, runtime } = useServices();
  const texts = useSignedInService(drafts);
  const text = useStore(texts.store, selectDraft(sessionId));
  const input = useRef<TextInput>(null);
  const { stop, stopping } = useStopTurn(sessionId);
  const { bottom } = useSafeAreaInsets();
  const keyboardShown = useKeyboardShown();

  const recording = voice?.recording ?? false;
  const dictating = recording && voice?.dictates === true;
  useLastWordsInSight(input, text, dictating);
  const hasContent = text.trim() !== "" || (attachments?.count ?? 0) > 0;
  const mode = sendMode(running, steerSupported, delivery);
  const fraction = contextFraction(contextUsed, contextWindow);

  const setText = (next: string) => texts.set(sessionId, next);
  const focus = () => input.current?.focus();

  /** `spoken` is the text that a dictation ended with. */
  const send = (spoken?: string) => {
    const message = (spoken ?? texts.get(sessionId)).trim();
    const files = attachments?.sendState() ?? { refs: [] };
    if (!message && files.refs.length === 0 && !files.blocked) return;
    if (blocked) return showToast(blocked);
    if (files.blocked) return showToast(t(NOT_UPLOADED[files.blocked]));
    setText("");
    attachments?.clear();
    outbox
      .send(sessionId, runtime.randomId(), message, {
        ...(files.refs.length > 0 && { attachments: files.refs }),
        ...(mode !== "send" && { delivery: mode }),
      })
      .then((result) => {
        // A message that wasn't sent says so where it stands in the chat.
        if (result.ok && mode === "steer" && result.delivery === "queue") {
          showToast(t("Couldn’t steer · queued instead"));
        }
      });
    onSent?.();
  };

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
            <>
              {attachments?.chip}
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
            </>
          )}
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  input: { textAlignVertical: "top" },
  row: { flexDirection: "row", alignItems: "center" },
  spacer: { flex: 1 },
});
