import { Children, isValidElement, type ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { useMetrics } from "../../spec/useMetrics";

/** Buttons side by side, each with an equal share. */
export function ButtonRow({ children }: { children?: ReactNode }) {
  const { gap } = useMetrics();
  const buttons = Children.toArray(children).filter((child) => isValidElement(child));
  return (
    <View style={[styles.row, { gap }]}>
      {buttons.map((button) => (
        <View key={button.key} style={styles.share}>
          {button}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  share: { flex: 1 },
});
