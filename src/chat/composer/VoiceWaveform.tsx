import { StyleSheet, View } from "react-native";
import { useTheme } from "@/design";
import { useT } from "@/i18n/useT";

/** The levels of a voice, from 0 to 1. The newest comes first and stands at the right. */
export function VoiceWaveform({ levels }: { levels: readonly number[] }) {
  const { color, metrics } = useTheme();
  const { t } = useT();
  return (
    <View
      role="img"
      aria-label={t("Recording waveform")}
      style={[styles.wave, { height: metrics.hit }]}
    >
      {levels.map((level, place) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: the levels wander through the bars
          key={place}
          style={[
            styles.bar,
            {
              backgroundColor: color.textHeading,
              opacity: 0.45 + 0.45 * level,
              transform: [{ scaleY: 0.08 + 0.84 * level }],
            },
          ]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  wave: { flex: 1, flexDirection: "row-reverse", gap: 3, overflow: "hidden" },
  bar: { flexShrink: 0, width: 2.5, borderRadius: 1.25 },
});
