import { StyleSheet, View } from "react-native";
import { useStore } from "zustand";
import { BARS, type LevelsStore, MEMO_FLOOR } from "@/common/voice/levels";
import { useTheme } from "@/design";
import { useT } from "@/i18n/useT";

/** How high each bar may rise, so that an even voice still looks like a wave. */
const SHAPES = Array.from(
  { length: BARS },
  (_, bar) => 0.16 + 0.72 * Math.abs(Math.sin(0.75 * bar)),
);

/** The levels of a voice across all the width there is; the newest stands at the right. */
export function MemoWaveform({ levels }: { levels: LevelsStore }) {
  const { color, metrics } = useTheme();
  const { t } = useT();
  const heard = useStore(levels);
  return (
    <View
      role="img"
      aria-label={t("Recording waveform")}
      style={[styles.wave, { height: metrics.hit }]}
    >
      {SHAPES.map((shape, bar) => (
        <View
          key={shape}
          style={[
            styles.bar,
            {
              height: Math.max(2, metrics.hit * ((heard[bar] ?? MEMO_FLOOR) * shape + 0.05)),
              backgroundColor: color.textHeading,
              opacity: 0.45 + 0.45 * shape,
            },
          ]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  wave: {
    flex: 1,
    flexDirection: "row-reverse",
    alignItems: "center",
    gap: 3,
    marginHorizontal: 8,
    overflow: "hidden",
  },
  bar: { flex: 1, minWidth: 2, borderRadius: 1 },
});
