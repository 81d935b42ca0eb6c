import { ActivityIndicator, StyleSheet } from "react-native";
import { useT } from "@/i18n/useT";
import { pick } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";
import { RingSpinner } from "./RingSpinner";

export type SpinnerProps = {
  size?: "small" | "large" | number;
  /**
   * The colour of the platform's indicator, for a background on which the default is hard to see.
   */
  color?: string;
};

/**
 * A number as `size` gives a ring of that diameter; "small" and "large" give the platform's
 * indicator.
 */
export function Spinner({ size = "small", ...props }: SpinnerProps) {
  const { color, resolve } = useTheme();
  const { t } = useT();
  const { icon } = pick(useSpec("status"), "spinner").root;
  if (typeof size === "number") return <RingSpinner size={size} />;
  return (
    <ActivityIndicator
      accessibilityLabel={t("In progress")}
      size={size}
      color={props.color ?? resolve(icon?.color) ?? color.textSecondary}
      style={size === "small" && styles.small}
    />
  );
}

const styles = StyleSheet.create({
  // Scaling leaves the indicator's 20 points in the layout; the negative margin takes back the
  // excess.
  small: { margin: -2.5, transform: [{ scale: 0.75 }] },
});
