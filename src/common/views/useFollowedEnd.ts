import { useRef } from "react";
import {
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  Platform,
  type ScrollView,
} from "react-native";
import { useKeptPress } from "../gestures/useKeptPress";

/** Whoever comes as near to the end as this is at the end. */
const NEAR_END = 24;

/**
 * For a scroll view that shows its end while it grows. Who scrolls back reads on in peace, until there
 * are more `entries`. Returns the view's properties.
 */
export function useFollowedEnd(entries: number, horizontal = false) {
  const ref = useRef<ScrollView>(null);
  const seen = useRef({
    entries: 0,
    content: 0,
    view: 0,
    offset: 0,
    hidden: 0,
    follows: true,
    /** By a finger that draws it: a view that moves by itself would take no notice of that. */
    held: false,
  });

  const followEnd = () => {
    const { current: now } = seen;
    if (entries > now.entries) Object.assign(now, { follows: true, held: false });
    now.entries = entries;
    if (!now.follows || now.held) return;
    // A long way is a jump: each new piece would begin a slow one anew.
    const animated = now.content - now.view - now.offset <= now.view;
    ref.current?.scrollToEnd({ animated });
  };
  const onContentSizeChange = (width: number, height: number) => {
    seen.current.content = horizontal ? width : height;
    followEnd();
  };
  // A keyboard that comes up would cover the end.
  const onLayout = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    seen.current.view = horizontal ? layout.width : layout.height;
    followEnd();
  };
  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
    const offset = horizontal ? contentOffset.x : contentOffset.y;
    const hidden = horizontal
      ? contentSize.width - layoutMeasurement.width - offset
      : contentSize.height - layoutMeasurement.height - offset;
    const { current: now } = seen;
    // The offset alone also falls when something above becomes shorter.
    if (offset < now.offset && hidden > Math.max(now.hidden, 1)) now.follows = false;
    else if (hidden <= NEAR_END) now.follows = true;
    Object.assign(now, { offset, hidden });
  };
  const hold = (held: boolean) => () => {
    seen.current.held = held;
  };
  const keptPress = useKeptPress(ref, () => seen.current.held);
  return {
    ref,
    onContentSizeChange,
    onLayout,
    onScroll,
    scrollEventThrottle: 16,
    ...keptPress,
    // A browser tells of touches only. A phone tells a drag from a press, in which a finger moves, too.
    ...(Platform.OS === "web"
      ? { onTouchMove: hold(true), onTouchEnd: hold(false), onTouchCancel: hold(false) }
      : { onScrollBeginDrag: hold(true), onScrollEndDrag: hold(false) }),
  };
}
