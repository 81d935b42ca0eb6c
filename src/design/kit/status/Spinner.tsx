import { ActivityIndicator, StyleSheet } from "react-native";
import { pick } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";
import { RingSpinner } from "./RingSpinner";

export type SpinnerProps = {
  size?: "small" | "large" | number;
  /** Of the platform's mark, on a ground on which the usual one is lost. */
  color?: string;
};

/** Says that something runs. A number gives a ring of that diameter, a name the platform's own mark. */
export function Spinner({ size = "small", ...props }: SpinnerProps) {
  const { color, resolve } = useTheme();
  const { icon } = pick(useSpec("status"), "spinner").root;
  if (typeof size === "number") return <RingSpinner size={size} />;
  return (
    <ActivityIndicator
      size={size}
      color={props.color ?? resolve(icon?.color) ?? color.textSecondary}
      style={size === "small" && styles.small}
    />
  );
}

const styles = StyleSheet.create({
  // The scale leaves the space of the platform's 20 as it is; the margin takes back what is over.
  small: { margin: -2.5, transform: [{ scale: 0.75 }] },
});
