import { type ReactNode, useRef } from "react";
import {
  type StyleProp,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
  type ViewStyle,
} from "react-native";
import { useOpenBeside } from "../../layers/useLayer";
import { pick, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { alpha } from "../../theme/colorMath";
import { pickerShadow } from "../../theme/skinLooks";
import { useTheme } from "../../theme/useTheme";
import { fadeTo } from "../page/fadeTo";
import { useMoreAhead } from "../page/useMoreAhead";
import { ChoiceScroll } from "./ChoiceScroll";

/** `margin` is what stays free of the window's width. */
const SIZES = {
  default: { width: 250, margin: 48, padding: 7, maxHeight: 230 },
  project: { width: 300, margin: 32, padding: 6, maxHeight: undefined },
} as const;

/** How high the fade is at the card's lower end, while there are more rows than it shows. */
const FADE = 48;

export type PickerCardProps = {
  children: ReactNode;
  variant?: keyof typeof SIZES;
  width?: number;
  maxHeight?: number;
  style?: StyleProp<ViewStyle>;
};

/** A card of choices over a screen's content. The screen positions it. */
export function PickerCard({ children, variant = "default", style, ...props }: PickerCardProps) {
  const theme = useTheme();
  const { color } = theme;
  const { root } = pick(useSpec("picker"), variant);
  const window = useWindowDimensions();
  const size = SIZES[variant];
  const ios = theme.skin === "ios";
  const ground = ios ? color.surface : (theme.m3?.container ?? color.raised);
  const card = useRef<View>(null);
  useOpenBeside(card);
  const { hasMore, ...followed } = useMoreAhead("down");
  const padding = typeof root.padding === "object" ? root.padding[0] : root.padding;
  return (
    <View
      ref={card}
      role="menu"
      style={[
        styles.card,
        {
          width: props.width ?? Math.min(size.width, window.width - size.margin),
          maxHeight: props.maxHeight ?? size.maxHeight,
          borderRadius: typeof root.radius === "number" ? root.radius : ios ? 16 : 12,
          borderColor: color.borderStrong,
          backgroundColor: ios ? alpha(ground, 0.88) : ground,
          boxShadow: pickerShadow(theme),
        },
        style,
      ]}
    >
      <ChoiceScroll
        {...followed}
        bounces={false}
        // Without it, on Android a scrolling page around the card would take the drag.
        nestedScrollEnabled
        contentContainerStyle={{ padding: padding ?? size.padding }}
      >
        {children}
      </ChoiceScroll>
      {hasMore ? <View style={[styles.fade, fadeTo("bottom", ground)]} /> : null}
    </View>
  );
}

/** Names the rows below it in a `PickerCard`. */
export function PickerLabel({ children }: { children: string }) {
  const theme = useTheme();
  const { label } = pick(useSpec("picker"), "project").parts;
  return (
    <Text
      style={[styles.label, { color: theme.color.textTertiary }, textStyle(label?.text, theme)]}
    >
      {children}
    </Text>
  );
}

const styles = StyleSheet.create({
  card: { borderWidth: 1, overflow: "hidden" },
  fade: {
    position: "absolute",
    left: 0,
    right: 0,
    bottom: 0,
    height: FADE,
    pointerEvents: "none",
  },
  label: { paddingTop: 12, paddingBottom: 4, paddingHorizontal: 10, fontSize: 12 },
});
