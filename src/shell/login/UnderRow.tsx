import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Alert, BalancedText, useShellSpec, useTheme } from "@/design";

type Props = {
  error: string | null;
  /** Room for so many lines of error, so that nothing jumps when it comes. */
  lines?: number;
  /** Stands where there is no error. */
  children?: ReactNode;
  end?: ReactNode;
};

/** The line below a field. */
export function UnderRow({ error, lines = 1, children, end }: Props) {
  const { color } = useTheme();
  const { under } = useShellSpec().login;
  const minHeight = Math.max(under.minH, lines * under.lh);
  return (
    <View style={[styles.row, { minHeight, paddingHorizontal: under.px, gap: under.gap }]}>
      {error ? (
        <Alert says={error} style={styles.start}>
          <BalancedText
            style={{
              fontSize: under.size,
              lineHeight: under.lh,
              letterSpacing: under.ls,
              color: color.dangerText,
            }}
          >
            {error}
          </BalancedText>
        </Alert>
      ) : (
        <View style={styles.start}>{children}</View>
      )}
      {end}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", justifyContent: "space-between" },
  start: { flexShrink: 1 },
});
