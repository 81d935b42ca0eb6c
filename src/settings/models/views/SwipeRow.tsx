import { type ReactNode, useEffect, useRef, useState } from "react";
import { Animated, StyleSheet, Text, View } from "react-native";
import { nativeDriver } from "@/common/gestures/nativeDriver";
import { useDrag } from "@/common/gestures/useDrag";
import {
  browserStyle,
  isFocusByKeys,
  LARGE_LETTERS,
  Pressable,
  pick,
  Row,
  rippleOf,
  useSpec,
  useTheme,
} from "@/design";

const ACTION = 84;
/** How far the row can be drawn aside. */
const FARTHEST = 105;
/** From here on it opens. */
const HALF = ACTION / 2;
/** A finger that moves less may still mean a tap. */
const SLIP = 6;

type SwipeRowProps = {
  /** The page knows which row is open, so that there is only one. */
  open: boolean;
  onOpen: (open: boolean) => void;
  /** The text of the button beneath the row, and its name for screen readers. */
  action: string;
  actionLabel: string;
  onAction: () => void;
  icon?: ReactNode;
  title: string;
  sub?: string;
  mono?: boolean;
};

const slide = (offset: Animated.Value, toValue: number, duration: number) =>
  Animated.timing(offset, { toValue, duration, useNativeDriver: nativeDriver }).start();

/** Of the button. Its colour would shine through at the edge of the row that lies over it. */
const uncovered = (offset: Animated.Value) =>
  offset.interpolate({ inputRange: [-1, 0], outputRange: [1, 0], extrapolate: "clamp" });

/** A row that slides aside and shows what can be done with it. */
export function SwipeRow({ open, onOpen, onAction, ...props }: SwipeRowProps) {
  const { action, actionLabel, icon, title, sub, mono } = props;
  const theme = useTheme();
  const { color, skin } = theme;
  const { rows } = pick(useSpec("list-group"), "card").parts;
  const rest = open ? -ACTION : 0;
  const [offset] = useState(() => new Animated.Value(rest));

  const settle = () => slide(offset, rest, 200);
  const lastRest = useRef(rest);
  useEffect(() => {
    if (rest === lastRest.current) return;
    lastRest.current = rest;
    slide(offset, rest, skin === "ios" ? 280 : 200);
  }, [offset, rest, skin]);

  const handlers = useDrag({
    claims: ({ dx, dy }) => Math.abs(dx) > SLIP && Math.abs(dx) > Math.abs(dy),
    onStart: () => offset.stopAnimation(),
    onMove: ({ dx }) => offset.setValue(Math.min(0, Math.max(-FARTHEST, rest + dx))),
    onRelease: ({ dx }) => {
      const opens = rest + dx < -HALF;
      if (opens === open) settle();
      onOpen(opens);
    },
    onLost: () => settle(),
  });

  return (
    <View {...handlers} style={styles.frame}>
      <Animated.View style={[styles.action, { opacity: uncovered(offset) }]}>
        <Pressable
          role="button"
          aria-label={actionLabel}
          onPress={onAction}
          // The row lies over it. Whoever comes by keyboard has to see where they are.
          onFocus={() => isFocusByKeys() && onOpen(true)}
          ripple={rippleOf(theme, color.onAccent, "strong")}
          style={[styles.button, { backgroundColor: color.dangerFill }]}
        >
          <Text
            maxFontSizeMultiplier={LARGE_LETTERS}
            style={[styles.actionText, { color: color.onAccent }]}
          >
            {action}
          </Text>
        </Pressable>
      </Animated.View>
      <Animated.View style={{ transform: [{ translateX: offset }] }}>
        <Pressable
          actions={[{ label: actionLabel, run: onAction }]}
          tabIndex={-1}
          onPress={() => open && onOpen(false)}
          onLongPress={() => onOpen(!open)}
          style={{ backgroundColor: theme.resolve(rows?.background) ?? color.surface }}
        >
          <Row icon={icon} title={title} sub={sub} subMono={mono} subLines={1} />
        </Pressable>
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  // In the browser a finger that goes up or down still scrolls the page.
  frame: { overflow: "hidden", ...browserStyle({ touchAction: "pan-y" }) },
  action: {
    position: "absolute",
    top: 0,
    bottom: 0,
    right: 0,
    width: ACTION,
  },
  button: { flex: 1, alignItems: "center", justifyContent: "center" },
  actionText: { fontSize: 15, fontWeight: "500" },
});
