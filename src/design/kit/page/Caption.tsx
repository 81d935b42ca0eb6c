import type { ReactNode } from "react";
import { Text } from "react-native";
import { useMetrics } from "../../spec/useMetrics";
import { useTheme } from "../../theme/useTheme";
import { browserStyle } from "../browserStyle";
import { wrappedText } from "../wrappedText";

export type CaptionProps = {
  children?: ReactNode;
  tone?: "secondary" | "accent" | "warning" | "danger";
  center?: boolean;
  /** Lines the note up with the texts of rows. */
  inset?: boolean;
  lines?: number;
};

const balanced = browserStyle({ textWrap: "balance" });

/** A note beneath or between other things. */
export function Caption({ children, tone, center, inset, lines }: CaptionProps) {
  const { type, color } = useTheme();
  const { rowX } = useMetrics();
  const toned = {
    secondary: color.textSecondary,
    accent: color.accentText,
    warning: color.warningText,
    danger: color.dangerText,
  };
  return (
    <Text
      numberOfLines={lines}
      style={[
        type.footnote,
        center ? balanced : wrappedText,
        { color: tone ? toned[tone] : color.textTertiary },
        center && { textAlign: "center" },
        inset && { paddingHorizontal: rowX },
      ]}
    >
      {children}
    </Text>
  );
}
