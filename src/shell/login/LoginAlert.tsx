/*
 * Shows a message with a warning icon, and below it a row of actions if the caller gives some. The
 * message goes to `Alert` as `says` as well as into the visible text.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Alert, BalancedText, Icon, useShellSpec, useTheme } from "@/design";

/** What went wrong; `actions` are then the only controls that lead on. */
export function LoginAlert({ message, actions }: { message: string; actions?: ReactNode }) {
  const { color } = useTheme();
  const { alert } = useShellSpec().login;
  // The icon's box is as high as one line of text and centres the icon in it. So when the message
  // wraps, the icon stays level with the first line instead of moving to the middle.
  return (
    <Alert
      says={message}
      style={{
        paddingVertical: alert.py,
        paddingHorizontal: alert.px,
        borderRadius: alert.radius,
        gap: alert.gap,
        backgroundColor: color.dangerBg,
      }}
    >
      <View style={[styles.row, { gap: alert.gap }]}>
        <View style={[styles.icon, { height: alert.lh }]}>
          <Icon name="warn" size={alert.icon} color={color.dangerText} />
        </View>
        <BalancedText
          style={[
            styles.message,
            { fontSize: alert.size, lineHeight: alert.lh, color: color.dangerText },
          ]}
        >
          {message}
        </BalancedText>
      </View>
      {actions ? <View style={styles.actions}>{actions}</View> : null}
    </Alert>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row" },
  icon: { justifyContent: "center" },
  message: { flex: 1 },
  actions: { flexDirection: "row", justifyContent: "flex-end", gap: 20 },
});
