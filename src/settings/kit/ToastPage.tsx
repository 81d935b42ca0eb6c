import { useIsFocused } from "@react-navigation/native";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { ToastHost } from "@/design";

/**
 * The root of a settings page, which shows the toasts over it. All pages of the settings' stack are
 * mounted in one layer, so only the one with the focus draws them.
 */
export function ToastPage({ children }: { children: ReactNode }) {
  const focused = useIsFocused();
  return (
    <View style={styles.page}>
      {children}
      {focused ? <ToastHost /> : null}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
