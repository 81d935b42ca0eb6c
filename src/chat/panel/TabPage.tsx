import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { browserStyle } from "@/design";

/** One page of a tab. It keeps its place while another that was opened from it lies on top. */
export function TabPage({ onTop, children }: { onTop: boolean; children: ReactNode }) {
  return (
    <View
      accessibilityElementsHidden={!onTop}
      importantForAccessibility={onTop ? "auto" : "no-hide-descendants"}
      style={[StyleSheet.absoluteFill, onTop ? null : styles.hidden]}
    >
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  hidden: {
    opacity: 0,
    pointerEvents: "none",
    // Takes it out of the reach of keys as well.
    ...browserStyle({ visibility: "hidden" }),
  },
});
