import { useState } from "react";
import { useLocale } from "@/i18n/useLocale";
import { Dictation, type TextField } from "./dictation";
import { dictationLang } from "./dictationText";
import { recogniser } from "./recogniser";
import { useMicrophoneUser } from "./useMicrophoneUser";
import { dictationRefused } from "./voiceNotices";

function isAvailable(): boolean {
  try {
    return recogniser.available();
  } catch {
    return false;
  }
}

/** Speech into a text field of the screen, in the app's language. */
export function useDictation() {
  const locale = useLocale();
  const [available] = useState(isAvailable);
  const { user, active } = useMicrophoneUser(
    (ports) => new Dictation({ ...ports, recogniser, refused: dictationRefused }),
  );
  return {
    available,
    active,
    levels: user.levels,
    start: (field: TextField) => user.start(field, dictationLang(locale)),
    stop: () => user.stop(),
    cancel: () => user.cancel(),
  };
}
