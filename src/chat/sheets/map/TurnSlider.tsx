import { useState } from "react";
import {
  type AccessibilityActionEvent,
  type GestureResponderEvent,
  StyleSheet,
  View,
} from "react-native";
import { browserStyle, useTheme } from "@/design";
import { turnAt } from "./turnAt";
import { turnKeys } from "./turnKeys";

type Props = {
  /** The selected turn's index. */
  value: number;
  /** The last turn's index. */
  max: number;
  onChange: (value: number) => void;
  label: string;
};

const TRACK = 4;

/** Moves through the turns by finger, mouse, arrow keys or a screen reader's gestures. */
export function TurnSlider({ value, max, onChange, label }: Props) {
  const { color, skin, metrics } = useTheme();
  const [width, setWidth] = useState(0);
  const thumb = skin === "android" ? 20 : 26;
  const share = `${max > 0 ? (100 * value) / max : 0}%` as const;

  const pick = (next: number | undefined) => {
    if (next !== undefined && next !== value) onChange(next);
  };
  const follow = ({ nativeEvent }: GestureResponderEvent) =>
    pick(turnAt(nativeEvent.locationX, { max, width, thumb }));
  const move = (steps: number) => pick(Math.min(max, Math.max(0, value + steps)));

  return (
    <View
      role="slider"
      aria-label={label}
      aria-valuemin={1}
      aria-valuemax={max + 1}
      aria-valuenow={value + 1}
      accessibilityActions={ACTIONS}
      onAccessibilityAction={({ nativeEvent }: AccessibilityActionEvent) =>
        move(nativeEvent.actionName === "increment" ? 1 : -1)
      }
      accessible
      {...turnKeys(move)}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      onStartShouldSetResponder={() => true}
      onMoveShouldSetResponder={() => true}
      onResponderGrant={(event) => {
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
        style={[styles.track, { marginHorizontal: thumb / 2, backgroundColor: color.fillStrong }]}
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

const ACTIONS = [{ name: "increment" }, { name: "decrement" }];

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
