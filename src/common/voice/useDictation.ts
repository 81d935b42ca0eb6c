import { useState } from "react";
import { t } from "@/i18n/t";
import { useLocale } from "@/i18n/useLocale";
import { permissionDenied } from "../files/permissions";
import { Dictation, type TextField } from "./dictation";
import { dictationLang } from "./dictationText";
import { recogniser } from "./recogniser";
import { useMicrophoneUser } from "./useMicrophoneUser";

function isAvailable(): boolean {
  try {
    return recogniser.available();
  } catch {
    return false;
  }
}

const refused = () =>
  void permissionDenied(
    t("Microphone access is off"),
    t("Allow microphone and speech recognition access in Settings to use voice input."),
  );

/** Speech into a text field of the screen, in the app's language. */
export function useDictation() {
  const locale = useLocale();
  const [available] = useState(isAvailable);
  const { user, active } = useMicrophoneUser(
    (ports) => new Dictation({ ...ports, recogniser, refused }),
  );
  return {
    available,
    active,
    levels: user.levels,
    start: (field: TextField) => void user.start(field, dictationLang(locale)),
    stop: () => user.stop(),
    cancel: () => user.cancel(),
  };
}
