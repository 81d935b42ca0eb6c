import { useEffect, useState } from "react";
import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { voiceName } from "@/common/files/fileNames";
import type { StagedAttachments } from "@/common/files/useStagedAttachments";
import type { LevelsStore } from "@/common/voice/levels";
import type { AudioFile } from "@/common/voice/microphonePort";
import { useDictation } from "@/common/voice/useDictation";
import { useVoiceMemo } from "@/common/voice/useVoiceMemo";
import { showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { drafts, NEW_SESSION } from "@/services/remembered/drafts";
import { useSignedInService } from "@/services/useServices";
import type { FirstMessage } from "../send/sendRoad";

export type SheetVoice = {
  /** Speech becomes text; else it becomes a memo. */
  dictates: boolean;
  recording: boolean;
  levels: LevelsStore;
  start(): void;
  /** Keeps the words, or attaches the memo. */
  stop(): void;
  cancel(): void;
};

/**
 * The first message's text, and the voice that may write it or go along with it as a memo. Unless the
 * sheet was `given` a text, what is written is kept until it is sent, also when the sheet is closed.
 */
export function useSpokenMessage(given: string | undefined, attachments: StagedAttachments) {
  const { t } = useT();
  const kept = useSignedInService(drafts);
  const [field] = useState(() => createStore<string>(() => given ?? kept.get(NEW_SESSION)));
  const text = useStore(field);
  const setText = (next: string) => field.setState(next, true);

  const isGiven = given !== undefined;
  useEffect(() => {
    if (isGiven) return;
    void kept.restored.then(() => {
      if (field.getState() === "") field.setState(kept.get(NEW_SESSION), true);
    });
    return field.subscribe((next) => kept.set(NEW_SESSION, next));
  }, [field, isGiven, kept]);
  const keep = (next: string) => {
    if (!isGiven) kept.set(NEW_SESSION, next);
  };

  const dictation = useDictation();
  const takeRecording = ({ uri, type, extension }: AudioFile) => {
    const before = attachments.current().length;
    attachments.add([{ uri, type, name: voiceName(new Date(), extension), source: "audio" }]);
    // The message had no room for the memo, and the user has been told.
    if (attachments.current().length === before) return;
    showToast(t("Voice to text isn’t available yet. The recording was attached."));
  };
  const memo = useVoiceMemo(takeRecording);

  const dictates = dictation.available;
  const { active, levels, stop, cancel } = dictates ? dictation : memo;
  const start = dictates
    ? () => dictation.start({ get: field.getState, set: setText })
    : memo.start;
  const voice: SheetVoice = { dictates, recording: active, levels, start, stop, cancel };

  /** The whole message, once the last word or the memo is in it. */
  const take = async (): Promise<FirstMessage> => {
    await stop();
    // Else a sheet that is opened meanwhile would offer to send it again.
    keep("");
    return { text: field.getState(), files: attachments.current() };
  };
  /** For a message that was taken and didn't go. Another sheet may hold another text by then. */
  const takeBack = () => {
    if (kept.get(NEW_SESSION) === "") keep(field.getState());
  };
  return { text, setText, voice, take, takeBack };
}
