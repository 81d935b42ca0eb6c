import { useRef, useState } from "react";
import { type GestureResponderEvent, type NativeTouchEvent, StyleSheet, View } from "react-native";
import { sliderProps } from "@/common/gestures/sliderProps";
import { browserStyle, ownColors, touchPlace, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { turnAt } from "./turnAt";

type Props = {
  /** The selected turn's index. */
  value: number;
  /** The last turn's index. */
  max: number;
  onChange: (value: number) => void;
  /** The selected turn in words. */
  text: string;
};

const TRACK = 4;

/** Moves through the turns by finger, mouse, arrow keys or a screen reader's gestures. */
export function TurnSlider({ value, max, onChange, text }: Props) {
  const { color, skin, metrics } = useTheme();
  const { t } = useT();
  const [width, setWidth] = useState(0);
  const thumb = skin === "android" ? 20 : 26;
  const share = `${max > 0 ? (100 * value) / max : 0}%` as const;

  const start = useRef<NativeTouchEvent>(undefined);
  const follow = ({ nativeEvent }: GestureResponderEvent) => {
    const { x } = touchPlace(start.current ?? nativeEvent, nativeEvent);
    const next = turnAt(x, { max, width, thumb });
    if (next !== undefined && next !== value) onChange(next);
  };

  return (
    <View
      {...sliderProps({ label: t("Conversation map"), text, value, max, onChange })}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      onStartShouldSetResponder={() => true}
      onMoveShouldSetResponder={() => true}
      onResponderGrant={(event) => {
        start.current = event.nativeEvent;
        follow(event);
        // With this and the next, the sheet doesn't take a slanting drag for its own.
        return true;
      }}
      onResponderTerminationRequest={() => false}
      onResponderMove={follow}
      style={[styles.slider, { height: metrics.hit, outlineColor: color.accentText }]}
    >
      {/* A touch is measured from what it meets, so it must meet the slider itself. */}
      <View
        style={[
          styles.track,
          ownColors,
          { marginHorizontal: thumb / 2, backgroundColor: color.fillStrong },
        ]}
      >
        <View style={[styles.filled, { width: share, backgroundColor: color.accent }]} />
        <View
          style={[
            styles.thumb,
            {
              left: share,
              width: thumb,
              height: thumb,
              marginLeft: -thumb / 2,
              borderRadius: thumb / 2,
              backgroundColor: color.accent,
            },
          ]}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  slider: {
    justifyContent: "center",
    borderRadius: 16,
    // The ring of the focus stays clear of the texts above and below.
    ...browserStyle({ cursor: "pointer", outlineOffset: "-8px", touchAction: "none" }),
  },
  track: { height: TRACK, borderRadius: TRACK / 2, pointerEvents: "none" },
  filled: { height: TRACK, borderRadius: TRACK / 2 },
  thumb: { position: "absolute", top: TRACK / 2, transform: [{ translateY: "-50%" }] },
});
