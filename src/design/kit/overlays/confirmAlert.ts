import { Alert, type AlertButton } from "react-native";
import { t } from "@/i18n/t";
import type { ConfirmAlert } from "./confirmRequest";

/** Asks in the system's own dialog. */
export const confirmAlert: ConfirmAlert = ({ title, message, cancel, confirm, destructive }) =>
  new Promise((resolve) => {
    const decline: AlertButton = {
      text: cancel ?? t("Cancel"),
      style: "cancel",
      onPress: () => resolve(false),
    };
    Alert.alert(
      title,
      message,
      [
        ...(cancel === null ? [] : [decline]),
        {
          text: confirm,
          style: destructive ? "destructive" : "default",
          onPress: () => resolve(true),
        },
      ],
      { cancelable: true, onDismiss: () => resolve(false) },
    );
  });
