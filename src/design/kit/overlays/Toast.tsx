import { StyleSheet, Text, View } from "react-native";
import { boxStyle, pick, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { toastLook } from "../../theme/skinLooks";
import { useTheme } from "../../theme/useTheme";
import { Alert } from "../status/Alert";
import type { ToastMessage } from "./toastStore";

/** The box alone; `ToastHost` positions it. */
export function Toast({ message, silent }: Omit<ToastMessage, "id">) {
  const theme = useTheme();
  const { root } = pick(useSpec("toast"));
  const look = toastLook(theme);
  const style = [
    styles.toast,
    theme.skin === "ios" ? styles.centred : { minHeight: root.h ?? 48 },
    boxStyle(root, theme),
    look.shadow ? { boxShadow: look.shadow } : null,
  ];
  const text = (
    <Text numberOfLines={look.lines} style={textStyle(root.text, theme)}>
      {message}
    </Text>
  );
  return silent ? (
    <View style={style}>{text}</View>
  ) : (
    <Alert says={null} style={style}>
      {text}
    </Alert>
  );
}

const styles = StyleSheet.create({
  toast: { justifyContent: "center", pointerEvents: "none" },
  centred: { alignSelf: "center", maxWidth: 320 },
});
