import { showToast } from "@/design";
import { t } from "@/i18n/t";
import { PERMISSION_TEXTS, permissionDenied } from "../files/permissions";

/** Takes an English text. */
export const tell = (text: string) => showToast(t(text));

const offerSettings = (message: string) =>
  void permissionDenied(t(PERMISSION_TEXTS.microphone.title), message);

export const dictationRefused = () =>
  offerSettings(
    t("Allow microphone and speech recognition access in Settings to use voice input."),
  );

export const meterRefused = () =>
  offerSettings(t("Allow microphone access in Settings to use voice input."));
