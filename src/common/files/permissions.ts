import { Linking } from "react-native";
import { confirmAlert, showToast } from "@/design";
import { t } from "@/i18n/t";
import { textKey } from "@/i18n/textKey";

export type PermissionAnswer = { granted: boolean; canAskAgain?: boolean };

/** What is said when the user has refused. */
export const PERMISSION_TEXTS = {
  camera: {
    title: textKey("Camera access is off"),
    message: textKey("Allow camera access in Settings to take photos for the agent."),
  },
  microphone: {
    title: textKey("Microphone access is off"),
    message: textKey("Allow microphone access in Settings to record voice."),
  },
};

export type PermissionName = keyof typeof PERMISSION_TEXTS;

/**
 * Offers to open the system's settings; both texts are already translated. Resolves once the user
 * has answered.
 */
export async function permissionDenied(title: string, message: string): Promise<void> {
  const opens = await confirmAlert({
    title,
    message,
    confirm: t("Open Settings"),
    cancel: t("Not now"),
  });
  if (!opens) return;
  try {
    await Linking.openSettings();
  } catch {
    showToast(t("Couldn’t open Settings"));
  }
}

/** A toast while the system will ask again; after that only its settings help. */
export async function tellRefusal(answer: PermissionAnswer, name: PermissionName): Promise<void> {
  const { title, message } = PERMISSION_TEXTS[name];
  if (answer.canAskAgain === false) await permissionDenied(t(title), t(message));
  else showToast(t(title));
}

/** True when granted. Otherwise the user has already been told. */
export async function ensurePermission(
  request: () => Promise<PermissionAnswer>,
  name: PermissionName,
): Promise<boolean> {
  let answer: PermissionAnswer;
  try {
    answer = await request();
  } catch {
    answer = { granted: false };
  }
  if (!answer.granted) await tellRefusal(answer, name);
  return answer.granted;
}
