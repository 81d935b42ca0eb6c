import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { pick, textStyle, useMetrics, useSpec, useTheme } from "@/design";

type FormLabelProps = {
  children: ReactNode;
  /** Begins a new part of the form, with some space above. */
  block?: boolean;
};

/** What a field or a choice of a form is about. */
export function FormLabel({ children, block }: FormLabelProps) {
  const { color, fonts, skin, space, type } = useTheme();
  const look = skin === "ios" ? { fontFamily: fonts.mono } : styles.label;
  return (
    <Text
      style={[type.caption, look, { color: color.textTertiary }, block && { marginTop: space(3) }]}
    >
      {children}
    </Text>
  );
}

export function FormNote({ children, tone }: { children: ReactNode; tone?: "muted" }) {
  const { color, type } = useTheme();
  return (
    <Text style={[type.footnote, { color: tone ? color.textQuaternary : color.textTertiary }]}>
      {children}
    </Text>
  );
}

/** A label like that of a plain group of rows. */
export function FieldLabel({ children }: { children: ReactNode }) {
  const theme = useTheme();
  const { parts } = pick(useSpec("list-group"), "plain");
  return <Text style={textStyle(parts.label?.text, theme)}>{children}</Text>;
}

/** A label and its control, at both ends of one line. */
export function FieldLine({ label, children }: { label: string; children: ReactNode }) {
  const { gap, hit } = useMetrics();
  return (
    <View style={[styles.line, { gap, minHeight: hit }]}>
      <FieldLabel>{label}</FieldLabel>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  label: { fontWeight: "500", letterSpacing: 0.1 },
  line: { flexDirection: "row", alignItems: "center", justifyContent: "space-between" },
});
