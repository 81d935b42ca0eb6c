import { StyleSheet, Text } from "react-native";
import { boxStyle, pick, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { toastLook } from "../../theme/skinLooks";
import { useTheme } from "../../theme/useTheme";
import { Alert } from "../status/Alert";

/** The box alone; `ToastHost` positions it. */
export function Toast({ message }: { message: string }) {
  const theme = useTheme();
  const { root } = pick(useSpec("toast"));
  const look = toastLook(theme);
  return (
    <Alert
      says={null}
      style={[
        styles.toast,
        theme.skin === "ios" ? styles.centred : { minHeight: root.h ?? 48 },
        boxStyle(root, theme),
        look.shadow ? { boxShadow: look.shadow } : null,
      ]}
    >
      <Text numberOfLines={look.lines} style={textStyle(root.text, theme)}>
        {message}
      </Text>
    </Alert>
  );
}

const styles = StyleSheet.create({
  toast: { justifyContent: "center", pointerEvents: "none" },
  centred: { alignSelf: "center", maxWidth: 320 },
});
