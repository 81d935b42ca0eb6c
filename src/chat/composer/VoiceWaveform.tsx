import { StyleSheet, View } from "react-native";
import { useStore } from "zustand";
import type { LevelsStore } from "@/common/voice/levels";
import { useTheme } from "@/design";
import { useT } from "@/i18n/useT";

/** The levels of a voice; the newest stands at the right. */
export function VoiceWaveform({ levels }: { levels: LevelsStore }) {
  const { color, metrics } = useTheme();
  const { t } = useT();
  const heard = useStore(levels);
  return (
    <View
      role="img"
      aria-label={t("Recording waveform")}
      style={[styles.wave, { height: metrics.hit }]}
    >
      {heard.map((level, place) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: the bars are fixed, only their levels change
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
