import { useImperativeHandle, useRef } from "react";
import { Keyboard, Platform, type TextInput } from "react-native";
import { useStore } from "zustand";
import { useLastWordsInSight } from "@/common/voice/useLastWordsInSight";
import { drafts, selectDraft } from "@/services/remembered/drafts";
import { useSignedInService } from "@/services/useServices";
import type { ComposerProps } from "./composerProps";
import { queueEditBlock } from "./queueEditBlock";
import { sendMode } from "./sendRules";
import { useSendMessage } from "./useSendMessage";
import { useStopTurn } from "./useStopTurn";

/** The draft of a session's message, and what can be done with it and with the agent's turn. */
export function useComposer({
  sessionId,
  running,
  steerSupported,
  delivery,
  blocked,
  onSent,
  ref,
  attachments,
  voice,
}: ComposerProps) {
  const texts = useSignedInService(drafts);
  const text = useStore(texts.store, selectDraft(sessionId));
  const inputRef = useRef<TextInput>(null);
  const { stop, stopping, onSent: holdStop } = useStopTurn(sessionId);

  const recording = voice?.recording ?? false;
  const dictating = recording && voice?.dictates === true;
  const caret = useLastWordsInSight(inputRef, text, dictating);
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
  const focus = () => {
    const input = inputRef.current;
    // Android's Back closes the keyboard and leaves the field the focus, which then can't be given to it.
    if (Platform.OS === "android" && !Keyboard.isVisible()) input?.blur();
    input?.focus();
  };

  useImperativeHandle(ref, () => ({
    fill(filled, append) {
      texts.fill(sessionId, filled, append);
      requestAnimationFrame(focus);
    },
    restoreBlock: (refs) => queueEditBlock(attachments, refs),
    focus,
  }));

  return {
    inputRef,
    caret,
    text,
    setText,
    focus,
    /** The user speaks; `dictating` if the words come into the text. */
    recording,
    dictating,
    hasContent,
    mode,
    send,
    stop,
    stopping,
  };
}
