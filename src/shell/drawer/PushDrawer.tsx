import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from "react";
import { Animated, Easing, StyleSheet, useWindowDimensions, View } from "react-native";
import { nativeDriver } from "@/common/gestures/nativeDriver";
import { useDrag } from "@/common/gestures/useDrag";
import {
  alpha,
  browserStyle,
  Pressable,
  useBack,
  useDrawerBg,
  useLayer,
  useShellSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { isPush, staysOpen } from "./drawerDrag";

type PushDrawerProps = {
  /** The host owns it. */
  open: boolean;
  onOpenChange: (open: boolean) => void;
  sidebar: ReactNode;
  /** The page, which slides aside. */
  children: ReactNode;
};

/** A menu that lies beneath the page and is mounted only while it can be seen. */
export function PushDrawer({ open, onOpenChange, sidebar, children }: PushDrawerProps) {
  const { color, dark, motion, shadow } = useTheme();
  const { t } = useT();
  const shell = useShellSpec();
  const width = useWindowDimensions().width - shell.drawerPeek;
  const [progress] = useState(() => new Animated.Value(open ? 1 : 0));
  const [uncovered, setUncovered] = useState(open);
  const shown = open || uncovered;

  const settle = (toOpen: boolean) => {
    setUncovered(true);
    Animated.timing(progress, {
      toValue: toOpen ? 1 : 0,
      duration: toOpen ? motion.durationControl : shell.drawerOutMs,
      easing: Easing.bezier(...motion.easeControl),
      useNativeDriver: nativeDriver,
    }).start(({ finished }) => {
      if (finished) setUncovered(toOpen);
    });
  };
  const follow = useEffectEvent((toOpen: boolean) => {
    if (shown) settle(toOpen);
  });
  useEffect(() => follow(open), [open]);
  const panel = useRef<View>(null);
  const closer = useRef<View>(null);
  useLayer([panel, closer], open);
  const close = () => onOpenChange(false);
  useBack(() => {
    close();
    return true;
  }, open);

  const drag = useDrag({
    claims: (now) => isPush(now, open),
    onStart: () => {
      progress.stopAnimation();
      setUncovered(true);
    },
    onMove: ({ dx }) => {
      const edge = (open ? width : 0) + dx;
      progress.setValue(Math.min(1, Math.max(0, edge / width)));
    },
    onRelease: (last) => {
      const stays = staysOpen(last, open, width);
      if (stays === open) settle(open);
      else onOpenChange(stays);
    },
    onLost: () => settle(open),
  });

  const between = (closed: number, opened: number) =>
    progress.interpolate({ inputRange: [0, 1], outputRange: [closed, opened] });
  const page = dark ? color.window : color.surface;
  return (
    <View {...drag} style={[styles.whole, { backgroundColor: useDrawerBg() }]}>
      {shown ? (
        <Animated.View
          ref={panel}
          style={[
            styles.panel,
            {
              width,
              opacity: between(shell.drawerFromOpacity, 1),
              transform: [{ translateX: between(-width * shell.drawerShift, 0) }],
            },
          ]}
        >
          {sidebar}
        </Animated.View>
      ) : null}
      <Animated.View
        style={[
          styles.stage,
          { backgroundColor: page, transform: [{ translateX: between(0, width) }] },
          shown && { borderRadius: shell.stageRadius, boxShadow: shadow.pushed },
        ]}
      >
        {/* On phones nothing else keeps a screen reader in the menu. */}
        <View
          collapsable={false}
          accessibilityElementsHidden={open}
          importantForAccessibility={open ? "no-hide-descendants" : "auto"}
          style={styles.page}
        >
          {children}
        </View>
        {shown ? (
          <Animated.View ref={closer} style={[StyleSheet.absoluteFill, { opacity: progress }]}>
            <Pressable
              role="button"
              aria-label={t("Close menu")}
              onPress={close}
              // An iPhone's reader would touch the middle of the page, which lies beside the window.
              onAccessibilityTap={close}
              style={[StyleSheet.absoluteFill, { backgroundColor: alpha(page, 0.58) }]}
            />
          </Animated.View>
        ) : null}
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  // In the browser a finger that goes up or down still scrolls, and a drag selects no text.
  whole: {
    flex: 1,
    overflow: "hidden",
    ...browserStyle({ touchAction: "pan-y", userSelect: "none" }),
  },
  panel: { position: "absolute", top: 0, bottom: 0, left: 0 },
  stage: { flex: 1, overflow: "hidden" },
  page: { flex: 1 },
});
