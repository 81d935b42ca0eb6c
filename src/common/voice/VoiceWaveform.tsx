import { StyleSheet, View, type ViewStyle } from "react-native";
import { useStore } from "zustand";
import { picture, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { BARS, type LevelsStore, MEMO_FLOOR } from "./levels";
import type { VoiceActionProps } from "./VoiceAction";

type Props = { levels: LevelsStore; on: VoiceActionProps["on"] };

/** The levels of a voice; the newest stands at the right. */
export function VoiceWaveform({ levels, on }: Props) {
  const { color, metrics } = useTheme();
  const { t } = useT();
  const heard = useStore(levels);
  const height = metrics.hit;
  return (
    <View
      {...picture(t("Recording waveform"))}
      style={[styles.wave, on === "sheet" && styles.inset, { height }]}
    >
      {PLACES.map((place) => (
        <View
          key={place}
          style={[
            { backgroundColor: color.textHeading },
            on === "sheet" ? wideBar(heard[place], place, height) : thinBar(heard[place]),
          ]}
        />
      ))}
    </View>
  );
}

const PLACES = Array.from({ length: BARS }, (_, place) => place);

const thinBar = (level = 0): ViewStyle => ({
  flexShrink: 0,
  width: 2.5,
  borderRadius: 1.25,
  opacity: 0.45 + 0.45 * level,
  transform: [{ scaleY: 0.08 + 0.84 * level }],
});

/** All share the width. How high one may rise depends on its place, so an even voice still looks like a wave. */
function wideBar(level = MEMO_FLOOR, place: number, height: number): ViewStyle {
  const shape = 0.16 + 0.72 * Math.abs(Math.sin(0.75 * place));
  return {
    flex: 1,
    minWidth: 2,
    height: Math.max(2, height * (level * shape + 0.05)),
    borderRadius: 1,
    alignSelf: "center",
    opacity: 0.45 + 0.45 * shape,
  };
}

const styles = StyleSheet.create({
  wave: { flex: 1, flexDirection: "row-reverse", gap: 3, overflow: "hidden" },
  inset: { marginHorizontal: 8 },
});
