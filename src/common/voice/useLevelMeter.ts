import { t } from "@/i18n/t";
import { permissionDenied } from "../files/permissions";
import { LevelMeter } from "./levelMeter";
import { microphone } from "./microphone";
import { useMicrophoneUser } from "./useMicrophoneUser";

async function permitted(): Promise<boolean> {
  const { granted } = await microphone.requestPermission();
  if (!granted) {
    void permissionDenied(
      t("Microphone access is off"),
      t("Allow microphone access in Settings to use voice input."),
    );
  }
  return granted;
}

/** The levels of the voice and nothing else, for a chat on a device without speech recognition. */
export function useLevelMeter() {
  const { user, active } = useMicrophoneUser(
    (ports) => new LevelMeter({ ...ports, microphone, permitted }),
  );
  return { active, levels: user.levels, start: () => void user.start(), stop: () => user.stop() };
}
