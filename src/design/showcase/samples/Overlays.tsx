/*
 * Shows the sheet header and the toast in place, without opening a real sheet. A bordered box
 * imitates the sheet's surface, and its colour and corners depend on whether the theme carries m3.
 */
import { StyleSheet, Text, View } from "react-native";
import { Toast } from "../../kit/overlays/Toast";
import { SheetHeader } from "../../kit/page/SheetHeader";
import { useTheme } from "../../theme/useTheme";
import { nothing } from "./sampleLayout";

export function Overlays() {
  // With m3 present the box uses m3.low and radius 28; without it, color.sheet and radius 38.
  const { color, m3, type } = useTheme();
  return (
    <View style={{ padding: 16, gap: 18 }}>
      <View
        style={[
          styles.sheet,
          {
            backgroundColor: m3?.low ?? color.sheet,
            borderRadius: m3 ? 28 : 38,
            borderColor: color.separator,
          },
        ]}
      >
        <SheetHeader title="Changes" onClose={nothing} />
        <Text style={[type.rowSub, styles.content]}>Sheet content…</Text>
      </View>
      <Toast message="Profile saved" />
    </View>
  );
}

/**
 * Hidden overflow cuts the header and text to the box's rounded corners.
 */
const styles = StyleSheet.create({
  sheet: { overflow: "hidden", paddingBottom: 18, borderWidth: 0.5 },
  content: { paddingHorizontal: 20 },
});
