import { memo, useEffect, useRef, useState } from "react";
import { Animated, type GestureResponderEvent, StyleSheet, View } from "react-native";
import { nativeDriver } from "@/common/nativeDriver";
import type { Session } from "@/core/contract/session";
import { browserStyle, useShellSpec, useTheme } from "@/design";
import { isSwipe, opensAt, swipeOffset } from "./rowSwipe";
import { SessionLine } from "./SessionLine";
import { SwipeActions } from "./SwipeActions";
import type { SessionItem } from "./sessionItems";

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

/** A session's row that slides aside and shows what can be done with it. */
export const SwipeSessionRow = memo(function SwipeSessionRow(props: SwipeSessionRowProps) {
  const { item, open, onOpenChange, indent = 0, selected } = props;
  const { color } = useTheme();
  const openWidth = 2 * useShellSpec().swipeAct;
  const rest = open ? -openWidth : 0;
  const frame = useRef<View>(null);
  const drag = useRef({ x: 0, y: 0, swiped: false });
  const [offset] = useState(() => new Animated.Value(rest));
  // Hundreds of rows would otherwise carry buttons that nobody sees, and the keyboard would stop at them.
  const [uncovered, setUncovered] = useState(open);

  const settle = (toValue: number) => {
    const spring = { toValue, bounciness: 0, speed: 18, useNativeDriver: nativeDriver };
    Animated.spring(offset, spring).start(({ finished }) => {
      if (finished) setUncovered(toValue !== 0);
    });
  };
  useEffect(() => {
    if (open || uncovered) settle(rest);
  }, [rest]);

  const travel = ({ nativeEvent }: GestureResponderEvent) => ({
    dx: nativeEvent.pageX - drag.current.x,
    dy: nativeEvent.pageY - drag.current.y,
  });
  const begin = ({ nativeEvent }: GestureResponderEvent) => {
    const { pageX: x, pageY: y, touches } = nativeEvent;
    if (touches.length <= 1) drag.current = { x, y, swiped: false };
    return false;
  };
  const grant = () => {
    drag.current.swiped = true;
    offset.stopAnimation();
    setUncovered(true);
  };
  const end = (toValue: number) => {
    settle(toValue);
    // In the browser a click follows where a mouse is let go.
    setTimeout(() => {
      drag.current.swiped = false;
    });
  };
  const release = (event: GestureResponderEvent) => {
    const opens = opensAt(rest + travel(event).dx, openWidth);
    end(opens ? -openWidth : 0);
    onOpenChange(opens, item);
  };
  const press = () => {
    if (drag.current.swiped) return;
    if (open) onOpenChange(false, item);
    else props.onPress(item);
  };
  const openMenu = () =>
    frame.current?.measureInWindow((_x, top, _width, height) =>
      props.onMenu(item, { top, height }, indent),
    );
  const act = (action: (session: Session) => void) => () => {
    onOpenChange(false, item);
    action(item.session);
  };

  return (
    <View
      ref={frame}
      collapsable={false}
      onStartShouldSetResponderCapture={begin}
      onMoveShouldSetResponder={(event) => isSwipe(travel(event))}
      onResponderGrant={grant}
      onResponderMove={(event) => offset.setValue(swipeOffset(rest + travel(event).dx, openWidth))}
      onResponderRelease={release}
      onResponderTerminate={() => end(rest)}
      style={styles.frame}
    >
      {open || uncovered ? (
        <SwipeActions
          pinned={item.session.pinned === true}
          onPin={act(props.onPin)}
          onArchive={act(props.onArchive)}
        />
      ) : null}
      <Animated.View style={{ backgroundColor: color.canvas, transform: [{ translateX: offset }] }}>
        <SessionLine
          item={item}
          indent={indent}
          selected={selected}
          onPress={press}
          onLongPress={openMenu}
        />
      </Animated.View>
    </View>
  );
});

const styles = StyleSheet.create({
  // In the browser a finger that goes up or down still scrolls the list.
  frame: { overflow: "hidden", ...browserStyle({ touchAction: "pan-y" }) },
});
