/*
 * Turns the callbacks of the system's dialog into one promise of yes or no, where cancelling and
 * dismissing both answer false.
 */
import { Alert } from "react-native";
import { t } from "@/i18n/t";
import type { ConfirmAlert } from "./confirmRequest";

/** Asks in the system's own dialog. */
export const confirmAlert: ConfirmAlert = ({ title, message, cancel, confirm, destructive }) =>
  new Promise((resolve) => {
    Alert.alert(
      title,
      message,
      [
        { text: cancel ?? t("Cancel"), style: "cancel", onPress: () => resolve(false) },
        {
          text: confirm,
          style: destructive ? "destructive" : "default",
          // A dismissal reported after this changes nothing, as a promise settles only once.
          onPress: () => resolve(true),
        },
      ],
      { cancelable: true, onDismiss: () => resolve(false) },
    );
  });
