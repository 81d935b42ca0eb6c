import type { ComponentType } from "react";
import { StyleSheet, View } from "react-native";

/** A screen for a sheet, which measures the first real view that it holds. */
export function asSheet<Props extends object>(Page: ComponentType<Props>): ComponentType<Props> {
  const Sheet = (props: Props) => (
    <View style={styles.whole} collapsable={false}>
      <Page {...props} />
    </View>
  );
  Sheet.displayName = `Sheet(${Page.displayName || Page.name || "Page"})`;
  return Sheet;
}

const styles = StyleSheet.create({ whole: { flex: 1 } });
