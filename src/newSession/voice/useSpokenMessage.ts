import { useStore } from "zustand";
import { voiceName } from "@/common/files/fileNames";
import type { StagedAttachments } from "@/common/files/useStagedAttachments";
import type { LevelsStore } from "@/common/voice/levels";
import type { AudioFile } from "@/common/voice/microphonePort";
import { useDictation } from "@/common/voice/useDictation";
import { useVoiceMemo } from "@/common/voice/useVoiceMemo";
import { showToast } from "@/design";
import { useT } from "@/i18n/useT";
import type { StagedAttachment } from "@/services/pickedFile";
import type { FirstDraft } from "../send/firstDraft";
import type { FirstMessage } from "../send/sendRoad";
import { useFirstText } from "../send/useFirstDraft";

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

/** The first message's text, and the voice that may write it or go along with it as a memo. */
export function useSpokenMessage(
  given: string | undefined,
  files: FirstDraft<readonly StagedAttachment[]>,
  attachments: StagedAttachments,
) {
  const { t } = useT();
  const first = useFirstText(given);
  const text = useStore(first.store);
  const setText = (next: string) => first.store.setState(next, true);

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
    ? () => dictation.start({ get: first.store.getState, set: setText })
    : memo.start;
  const voice: SheetVoice = { dictates, recording: active, levels, start, stop, cancel };

  /** The whole message, once the last word or the memo is in it. */
  const take = async (): Promise<FirstMessage> => {
    await stop();
    // Where there is nothing to send yet, what is written next is still this message.
    const isEmpty = first.store.getState().trim() === "" && files.store.getState().length === 0;
    return isEmpty ? { text: "", files: [] } : { text: first.take(), files: files.take() };
  };
  const ended = (arrived: boolean) => {
    first.ended(arrived);
    files.ended(arrived);
  };
  return { text, setText, voice, take, ended };
}
