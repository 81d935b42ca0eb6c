import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useMetrics } from "../../spec/useMetrics";
import { useTheme } from "../../theme/useTheme";

/** A bar at the bottom of a page of groups, for the actions that concern all of it. */
export function BottomBar({ children }: { children?: ReactNode }) {
  const { color } = useTheme();
  const { pageX, gap } = useMetrics();
  const { bottom } = useSafeAreaInsets();
  return (
    <View
      style={[
        styles.bar,
        {
          gap,
          paddingHorizontal: pageX,
          paddingTop: 1.5 * gap,
          paddingBottom: Math.max(bottom, 1.5 * gap),
          backgroundColor: color.canvas,
          borderTopColor: color.separator,
        },
      ]}
    >
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: "row",
    alignItems: "center",
    borderTopWidth: StyleSheet.hairlineWidth,
  },
});
