import { useEffect, useEffectEvent } from "react";
import { useDictation } from "@/common/voice/useDictation";
import { useLevelMeter } from "@/common/voice/useLevelMeter";
import { drafts } from "@/services/remembered/drafts";
import { useSignedInService } from "@/services/useServices";
import type { VoicePart } from "./composerParts";

/** Dictation into the session's draft or, on a device that has none, the level meter. */
export function useComposerVoice(sessionId: string): VoicePart {
  const texts = useSignedInService(drafts);
  const dictation = useDictation();
  const meter = useLevelMeter();

  // A link may put another session into the same screen.
  const leave = useEffectEvent((_sessionId: string) => {
    void dictation.stop();
    meter.stop();
  });
  useEffect(() => () => leave(sessionId), [sessionId]);

  if (!dictation.available) {
    return {
      dictates: false,
      recording: meter.active,
      levels: meter.levels,
      start: meter.start,
      cancel: meter.stop,
      stop: async () => void meter.stop(),
    };
  }
  return {
    dictates: true,
    recording: dictation.active,
    levels: dictation.levels,
    start: () =>
      dictation.start({
        get: () => texts.get(sessionId),
        set: (text) => texts.set(sessionId, text),
      }),
    cancel: dictation.cancel,
    stop: dictation.stop,
  };
}
