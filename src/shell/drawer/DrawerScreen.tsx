import { useEffect, useEffectEvent, useRef, useState } from "react";
import { Animated, Easing, Keyboard, StyleSheet, useWindowDimensions, View } from "react-native";
import { nativeDriver } from "@/common/gestures/nativeDriver";
import { useDrag } from "@/common/gestures/useDrag";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { useNavigation } from "@/common/navigation/useNavigation";
import {
  browserStyle,
  Pressable,
  useDrawerBg,
  useLayer,
  useScreenBack,
  useShellSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { DrawerMenu } from "./DrawerMenu";
import { isSwipeAway, isSwipedAway } from "./drawerDrag";
import { entryBelow } from "./drawerEntry";
import { drawerNav } from "./drawerNav";

/** The app's menu over any screen. It slides in, and out again before it goes on to another screen. */
export function DrawerScreen({ route }: ScreenProps<"Drawer">) {
  const { color } = useTheme();
  const { t } = useT();
  const shell = useShellSpec();
  const navigation = useNavigation();
  const width = useWindowDimensions().width - shell.drawerPeek;
  const { offset, comeIn, close, isClosing } = useDrawerSlide(width);
  const [current] = useState(() => entryBelow(navigation.getState().routes, route.key));

  // Android would leave it open over the menu, for a field of the screen below.
  useEffect(() => Keyboard.dismiss(), []);
  const whole = useRef<View>(null);
  useLayer([whole]);
  useScreenBack(() => {
    close();
    return true;
  });
  const drag = useDrag({
    claims: (now) => !isClosing() && isSwipeAway(now),
    onMove: ({ dx }) => offset.setValue(Math.min(0, dx)),
    onRelease: (last) => (isSwipedAway(last) ? close() : comeIn()),
    onLost: comeIn,
  });

  const dimmed = offset.interpolate({
    inputRange: [-width, 0],
    outputRange: [0, 1],
    extrapolate: "clamp",
  });
  return (
    <View ref={whole} {...drag} style={styles.whole}>
      <Animated.View
        style={[
          StyleSheet.absoluteFill,
          styles.scrim,
          { backgroundColor: color.scrim, opacity: dimmed },
        ]}
      />
      <Animated.View
        style={[
          styles.panel,
          { width, backgroundColor: useDrawerBg(), transform: [{ translateX: offset }] },
        ]}
      >
        <DrawerMenu nav={drawerNav(navigation, close)} current={current} />
      </Animated.View>
      <Pressable
        role="button"
        aria-label={t("Close")}
        onPress={() => close()}
        style={[styles.strip, { width: shell.drawerPeek }]}
      />
    </View>
  );
}

/** Slides the panel in on mount. `close` slides it out and takes away the menu's screen, once. */
function useDrawerSlide(width: number) {
  const { motion } = useTheme();
  const { drawerOutMs } = useShellSpec();
  const closeScreen = useCloseScreen();
  const [offset] = useState(() => new Animated.Value(-width));
  const closing = useRef(false);

  const slide = (toValue: number, duration: number, then?: () => void) =>
    Animated.timing(offset, {
      toValue,
      duration,
      easing: Easing.bezier(...motion.easeControl),
      useNativeDriver: nativeDriver,
    }).start(then);
  const comeIn = () => slide(0, motion.durationControl);
  const close = (next?: () => void) => {
    if (closing.current) return;
    closing.current = true;
    slide(-width, drawerOutMs, () => {
      closeScreen();
      next?.();
    });
  };

  const onMount = useEffectEvent(comeIn);
  useEffect(() => onMount(), []);
  return { offset, comeIn, close, isClosing: () => closing.current };
}

const styles = StyleSheet.create({
  // In the browser a finger that goes up or down still scrolls, and a drag selects no text.
  whole: {
    flex: 1,
    overflow: "hidden",
    ...browserStyle({ touchAction: "pan-y", userSelect: "none" }),
  },
  scrim: { pointerEvents: "none" },
  strip: { position: "absolute", top: 0, bottom: 0, right: 0 },
  panel: { position: "absolute", top: 0, bottom: 0, left: 0 },
});
