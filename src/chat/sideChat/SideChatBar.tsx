/*
 * Draws the message box of a side chat, whose text lives in the sideDrafts store under the session
 * id rather than in component state. Typing writes to that store and the selector reads it back;
 * sending empties it and hands the trimmed question to onSend. While an answer runs, a stop key
 * replaces the send key.
 */
import { useState } from "react";
import { useStore } from "zustand";
import { AskBar } from "@/common/views/AskBar";
import { SendKey } from "@/common/views/SendKey";
import { PressPause, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { selectDraft } from "@/services/remembered/drafts";
import { useSignedInService } from "@/services/useServices";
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
  const { skin } = useTheme();
  const { t } = useT();
  const texts = useSignedInService(sideDrafts);
  const text = useStore(texts.store, selectDraft(sessionId));
  // Stop appears where Send was.
  const [pause] = useState(() => new PressPause());
  const size = skin === "android" ? 40 : 36;

  const send = () => {
    // Read from the store at the time of the press, not from the rendered `text`; whitespace alone
    // sends nothing.
    const question = texts.get(sessionId).trim();
    if (!question) return;
    texts.set(sessionId, "");
    // Once `running` turns true, a quick second tap would land on the stop key and end the answer
    // just asked for, so that key ignores presses while the pause is on.
    pause.begin();
    onSend(question);
  };
  return (
    <AskBar
      label={t("Side chat message")}
      placeholder={t("Ask about this conversation without interrupting the main task.")}
      text={text}
      onChange={(next) => texts.set(sessionId, next)}
      maxHeight={100}
    >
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
    </AskBar>
  );
}
