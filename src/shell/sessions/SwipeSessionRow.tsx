import { memo, useEffect, useRef, useState } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { nativeDriver } from "@/common/gestures/nativeDriver";
import { useDrag } from "@/common/gestures/useDrag";
import type { Session } from "@/core/contract/session";
import type { SessionItem } from "@/data/feed/sessionItems";
import { browserStyle, useMeasureInWindow, useShellSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { isSwipe, opensAt, swipeOffset } from "./rowSwipe";
import { SessionLine } from "./SessionLine";
import { SwipeActions } from "./SwipeActions";

/** Where a row stands in the window. */
export type RowAnchor = { top: number; height: number };

/** The callbacks are told which session it is, so that one set of them serves the whole list. */
export type SwipeSessionRowProps = {
  item: SessionItem;
  /** The list knows which row is open, so that there is only one. */
  open: boolean;
  onOpenChange: (open: boolean, item: SessionItem) => void;
  onPress: (item: SessionItem) => void;
  onMenu: (item: SessionItem, anchor: RowAnchor, indent: number) => void;
  onPin: (session: Session) => void;
  onArchive: (session: Session) => void;
  indent?: number;
  selected?: boolean;
};

function spring(offset: Animated.Value, toValue: number, onRest: (aside: boolean) => void): void {
  Animated.spring(offset, {
    toValue,
    bounciness: 0,
    speed: 18,
    // In points: the spring stops once its motion is too small to see.
    restDisplacementThreshold: 0.5,
    restSpeedThreshold: 5,
    useNativeDriver: nativeDriver,
  }).start(({ finished }) => {
    if (finished) onRest(toValue !== 0);
  });
}

/** A session's row that slides aside and shows what can be done with it. */
export const SwipeSessionRow = memo(function SwipeSessionRow(props: SwipeSessionRowProps) {
  const { item, open, onOpenChange, indent = 0, selected } = props;
  const { color } = useTheme();
  const { t } = useT();
  const openWidth = 2 * useShellSpec().swipeAct;
  const rest = open ? -openWidth : 0;
  const frame = useRef<View>(null);
  const measureInWindow = useMeasureInWindow();
  const [offset] = useState(() => new Animated.Value(rest));
  // Hundreds of rows would otherwise carry buttons that nobody sees, and the keyboard would stop at them.
  const [uncovered, setUncovered] = useState(open);

  const settle = (toValue: number) => spring(offset, toValue, setUncovered);
  const lastRest = useRef(rest);
  useEffect(() => {
    if (rest !== lastRest.current) spring(offset, rest, setUncovered);
    lastRest.current = rest;
  }, [offset, rest]);

  const handlers = useDrag({
    claims: isSwipe,
    onStart: () => {
      offset.stopAnimation();
      setUncovered(true);
    },
    onMove: ({ dx }) => offset.setValue(swipeOffset(rest + dx, openWidth)),
    onRelease: ({ dx }) => {
      const opens = opensAt(rest + dx, openWidth);
      settle(opens ? -openWidth : 0);
      onOpenChange(opens, item);
    },
    onLost: () => settle(rest),
  });

  const openMenu = () =>
    measureInWindow(frame.current, (_x, top, _width, height) =>
      props.onMenu(item, { top, height }, indent),
    );
  const act = (action: (session: Session) => void) => () => {
    onOpenChange(false, item);
    action(item.session);
  };
  const pin = act(props.onPin);
  const archive = act(props.onArchive);
  const pinLabel = item.session.pinned === true ? t("Unpin") : t("Pin");

  return (
    <View {...handlers} ref={frame} collapsable={false} style={styles.frame}>
      {open || uncovered ? (
        <SwipeActions pinLabel={pinLabel} onPin={pin} onArchive={archive} />
      ) : null}
      <Animated.View style={{ backgroundColor: color.canvas, transform: [{ translateX: offset }] }}>
        <SessionLine
          item={item}
          indent={indent}
          selected={selected}
          onPress={() => (open ? onOpenChange(false, item) : props.onPress(item))}
          onLongPress={openMenu}
          actions={[
            { label: pinLabel, run: pin },
            { label: t("Archive"), run: archive },
            { label: t("More"), run: openMenu },
          ]}
        />
      </Animated.View>
    </View>
  );
});

const styles = StyleSheet.create({
  // In the browser a finger that goes up or down still scrolls the list.
  frame: { overflow: "hidden", ...browserStyle({ touchAction: "pan-y" }) },
});
