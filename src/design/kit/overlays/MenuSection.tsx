import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "../../theme/useTheme";

/** Entries of a `PopoverMenu` that belong together; a line parts them from what stands above. */
export function MenuSection({ children, first }: { children: ReactNode; first?: boolean }) {
  const { color } = useTheme();
  return (
    <View style={first ? null : [styles.parted, { borderTopColor: color.separator }]}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  parted: { marginTop: 4, paddingTop: 4, borderTopWidth: StyleSheet.hairlineWidth },
});
