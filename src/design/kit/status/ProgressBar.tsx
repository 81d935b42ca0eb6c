import { StyleSheet, View } from "react-native";
import { useMetrics } from "../../spec/useMetrics";
import { useTheme } from "../../theme/useTheme";
import { ownColors } from "../ownColors";
import { picture } from "./picture";

export type ProgressBarProps = {
  /** For screen readers: what the bar measures. */
  label: string;
  /** From 0 to 1. */
  value: number;
  /** "quiet" is for what is only told, such as how full a disk is. */
  tone?: "quiet" | "warn" | "danger";
  /** Without it the bar fills its row. */
  width?: number;
};

export function ProgressBar({ label, value, tone, width }: ProgressBarProps) {
  const { color } = useTheme();
  const { meterH } = useMetrics();
  const share = Number.isFinite(value) ? Math.min(1, Math.max(0, value)) : 0;
  const filled = { quiet: color.textSecondary, warn: color.warningDot, danger: color.dangerDot };
  const line = { minHeight: meterH, maxHeight: meterH, borderRadius: meterH / 2 };
  return (
    <View
      {...picture(label, "progressbar")}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(share * 100)}
      style={[
        styles.track,
        ownColors,
        line,
        width === undefined ? styles.filling : { width },
        { backgroundColor: color.fillStrong },
      ]}
    >
      <View
        style={[
          line,
          { width: `${share * 100}%`, backgroundColor: tone ? filled[tone] : color.accent },
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  track: { overflow: "hidden" },
  filling: { flex: 1 },
});
