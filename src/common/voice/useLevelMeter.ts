import { LevelMeter } from "./levelMeter";
import { microphone } from "./microphone";
import { useMicrophoneUser } from "./useMicrophoneUser";
import { meterRefused } from "./voiceNotices";

async function permitted(): Promise<boolean> {
  const { granted } = await microphone.requestPermission();
  if (!granted) meterRefused();
  return granted;
}

/** The levels of the voice and nothing else, for a chat on a device without speech recognition. */
export function useLevelMeter() {
  const { user, active } = useMicrophoneUser(
    (ports) => new LevelMeter({ ...ports, microphone, permitted }),
  );
  return { active, levels: user.levels, start: () => void user.start(), stop: () => user.stop() };
}
