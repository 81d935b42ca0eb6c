import { useEffect, useEffectEvent, useState } from "react";
import { useOneAtATime } from "@/common/load/useOneAtATime";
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
  /** What is recorded belongs to this session, also once a link has put another into the same screen. */
  const [recordedFor, setRecordedFor] = useState(sessionId);
  const isForThis = recordedFor === sessionId;
  const isForAnother = (dictation.active || meter.active) && !isForThis;

  const stop = useEffectEvent(() => {
    void dictation.stop();
    meter.stop();
  });
  useEffect(() => {
    if (isForAnother) stop();
  }, [isForAnother]);

  // A press in the next session, while this dictation still begins, would show its words there.
  const dictate = useOneAtATime(async () => {
    // The last words for another session may still be coming.
    await dictation.stop();
    setRecordedFor(sessionId);
    await dictation.start({
      get: () => texts.get(sessionId),
      set: (text) => texts.set(sessionId, text),
    });
  });

  if (!dictation.available) {
    return {
      dictates: false,
      recording: meter.active && isForThis,
      levels: meter.levels,
      start() {
        setRecordedFor(sessionId);
        meter.start();
      },
      cancel: meter.stop,
      stop: async () => void meter.stop(),
    };
  }
  return {
    dictates: true,
    recording: dictation.active && isForThis,
    levels: dictation.levels,
    start: dictate.run,
    cancel: dictation.cancel,
    stop: dictation.stop,
  };
}
