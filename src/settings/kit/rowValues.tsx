import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { GIVES_WAY, LiveDot, pick, textStyle, useLargeLetters, useSpec, useTheme } from "@/design";

const NARROWEST = 84;

type StatusValueProps = {
  label: string;
  tone?: "ok" | "warn" | "off";
  /** Keeps a least width, so that the dots of several rows stand in one column. */
  fixed?: boolean;
};

/** At the end of a row: a dot, and the word that says the same. */
export function StatusValue({ label, tone = "ok", fixed }: StatusValueProps) {
  const { text, gap } = useValueLook();
  return (
    <View style={[styles.status, { gap }, fixed && styles.fixed]}>
      <LiveDot tone={tone} />
      <Text numberOfLines={1} style={[styles.shrinking, text]}>
        {label}
      </Text>
    </View>
  );
}

type RowValueProps = {
  children?: ReactNode;
  tone?: "warning" | "muted" | "secondary";
  /** The account page's values are larger, and get more of the row. */
  variant?: "account";
  /** Gives it a second line, where it may not be cut. */
  wraps?: boolean;
  logo?: ReactNode;
};

/** At the end of a row: a short text, for whatever the row's own `value` can't show. */
export function RowValue({ children, tone, variant, wraps, logo }: RowValueProps) {
  const { color } = useTheme();
  const { text, gap } = useValueLook();
  const tones = {
    warning: color.warningText,
    muted: color.textQuaternary,
    secondary: color.textSecondary,
  };
  const account = variant === "account";
  const large = useLargeLetters();
  return (
    <View
      style={[styles.value, { gap }, !large && (account ? styles.mostOfIt : styles.besideTitle)]}
    >
      {logo}
      <Text
        numberOfLines={wraps || large ? 2 : 1}
        style={[
          styles.shrinking,
          text,
          tone && { color: tones[tone] },
          account && styles.accountText,
          wraps && !large && styles.wrapping,
        ]}
      >
        {children}
      </Text>
    </View>
  );
}

function useValueLook() {
  const theme = useTheme();
  const { value } = pick(useSpec("list-row"), "value").parts;
  const gap = typeof value?.gap === "number" ? value.gap : 6;
  return { text: textStyle(value?.text, theme), gap };
}

const styles = StyleSheet.create({
  status: { flexDirection: "row", alignItems: "center", justifyContent: "flex-end", flexShrink: 0 },
  fixed: { minWidth: NARROWEST },
  shrinking: { flexShrink: 1 },
  value: { ...GIVES_WAY, flexDirection: "row", alignItems: "center" },
  // Nearer to the title than the row's parts are to each other, rather than cut.
  besideTitle: { maxWidth: "45%", marginLeft: -4 },
  mostOfIt: { maxWidth: "75%", marginLeft: -4 },
  accountText: { fontSize: 15 },
  wrapping: { textAlign: "right" },
});
