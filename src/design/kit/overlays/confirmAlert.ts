import { Alert, type AlertButton, AppState } from "react-native";
import { t } from "@/i18n/t";
import type { ConfirmAlert } from "./confirmRequest";

/** Asks in the system's own dialog. A phone drops what is asked while the app is behind another one. */
export const confirmAlert: ConfirmAlert = async (request) => {
  if (AppState.currentState === "background") await comeBack();
  return ask(request);
};

const comeBack = () =>
  new Promise<void>((resolve) => {
    const subscription = AppState.addEventListener("change", (state) => {
      if (state !== "active") return;
      subscription.remove();
      resolve();
    });
  });

const ask: ConfirmAlert = ({ title, message, cancel, confirm, destructive }) =>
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
