import { useLayoutEffect, useRef } from "react";
import { ensurePermission } from "../files/permissions";
import { MemoRecorder } from "./memoRecorder";
import { microphone } from "./microphone";
import type { AudioFile } from "./microphonePort";
import { useMicrophoneUser } from "./useMicrophoneUser";

const permitted = () => ensurePermission(microphone.requestPermission, "microphone");

/** Records the voice to a file. `onMemo` gets it after a stop, and when the user turns to something else. */
export function useVoiceMemo(onMemo: (memo: AudioFile) => void) {
  const keep = useRef(onMemo);
  useLayoutEffect(() => {
    keep.current = onMemo;
  });
  const { user, active } = useMicrophoneUser(
    (ports) =>
      new MemoRecorder({ ...ports, microphone, permitted, keep: (memo) => keep.current(memo) }),
  );
  return {
    active,
    levels: user.levels,
    start: () => void user.start(),
    stop: () => user.stop(),
    cancel: () => user.cancel(),
  };
}
