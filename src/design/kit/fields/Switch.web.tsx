/*
 * Draws the switch as a pressable track with an absolutely placed thumb inside. A press reports
 * the opposite of `value`, and the thumb moves only when the parent passes the new one back.
 */
import { StyleSheet, View } from "react-native";
import { boxStyle, pick } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";
import { browserStyle } from "../browserStyle";
import { Pressable } from "../buttons/Pressable";
import { touchSlop } from "../buttons/rippleOf";
import { ownColors } from "../ownColors";
import type { SwitchView } from "./switchProps";

/** Drawn from the spec: react-native-web's Switch has colours and sizes of its own. */
export const Switch: SwitchView = ({ value, onValueChange, label, disabled }) => {
  const theme = useTheme();
  const spec = useSpec("switch");
  const { root, parts } = value ? pick(spec, "on") : pick(spec, "off", "on");
  const ios = theme.skin === "ios";
  const track = ios ? (value ? parts.fill : parts.track) : root;
  const thumb = (ios ? parts.thumb : parts.handle) ?? {};
  const { w = 0, h = 0 } = root;
  // The gap above the thumb serves at the sides too. A track of 50 by 30 with a thumb of 26 has a
  // gap of 2, so the thumb's left goes from 2 to 50 - 2 - 26 = 22.
  const inset = (h - (thumb.h ?? 0)) / 2;
  // Shared by track and thumb so that they change in step; width and height are in it as the
  // thumb's size may differ between on and off.
  const sliding = browserStyle({
    transitionProperty: "left, top, width, height, background-color",
    transitionDuration: `${theme.motion.durationControl}ms`,
  });
  return (
    <Pressable
      role="switch"
      aria-label={label}
      aria-checked={value}
      disabled={disabled}
      onPress={() => onValueChange?.(!value)}
      hitSlop={touchSlop(theme, root)}
      style={[
        boxStyle(root, theme, { size: true }),
        { backgroundColor: theme.resolve(track?.background) },
        ownColors,
        sliding,
        disabled && styles.disabled,
      ]}
    >
      <View
        style={[
          styles.thumb,
          boxStyle(thumb, theme, { size: true }),
          { top: inset, left: value ? w - inset - (thumb.w ?? 0) : inset },
          sliding,
        ]}
      />
    </Pressable>
  );
};

const styles = StyleSheet.create({
  thumb: { position: "absolute" },
  disabled: { opacity: 0.38 },
});
