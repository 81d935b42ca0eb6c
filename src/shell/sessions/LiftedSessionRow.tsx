import { StyleSheet, View } from "react-native";
import type { SessionItem } from "@/data/feed/sessionItems";
import { useShellSpec, useTheme } from "@/design";
import { SessionLine } from "./SessionLine";

type LiftedSessionRowProps = { item: SessionItem; anchor: { top: number }; indent?: number };

/** A copy of the row that a menu is about, for over the dimmed list. */
export function LiftedSessionRow({ item, anchor, indent }: LiftedSessionRowProps) {
  const { color, shadow, skin } = useTheme();
  const boxShadow = (skin === "android" && shadow.m3High) || shadow.overlay;
  const look = {
    top: anchor.top,
    borderRadius: useShellSpec().liftRadius,
    backgroundColor: color.canvas,
    boxShadow,
  };
  return (
    <View aria-hidden style={[styles.row, look]}>
      <SessionLine item={item} indent={indent} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { position: "absolute", left: 0, right: 0, overflow: "hidden", pointerEvents: "none" },
});
