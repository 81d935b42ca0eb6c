import { useRef } from "react";
import type { NativeScrollEvent, NativeSyntheticEvent, ScrollView } from "react-native";

/** Whoever is no further from the end is at the end. */
const NEAR_END = 24;

/**
 * For a scroll view that shows its end while it grows. Who scrolls back reads on in peace, until an
 * entry is added.
 */
export function useFollowedEnd(entries: number, horizontal = false) {
  const ref = useRef<ScrollView>(null);
  const seen = useRef({ entries: 0, offset: 0, follows: true });
  const toEnd = (animated = true) => {
    if (entries > seen.current.entries) seen.current.follows = true;
    seen.current.entries = entries;
    if (seen.current.follows) ref.current?.scrollToEnd({ animated });
  };
  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
    const offset = horizontal ? contentOffset.x : contentOffset.y;
    const hidden = horizontal
      ? contentSize.width - layoutMeasurement.width - offset
      : contentSize.height - layoutMeasurement.height - offset;
    if (hidden <= NEAR_END) seen.current.follows = true;
    else if (offset < seen.current.offset) seen.current.follows = false;
    seen.current.offset = offset;
  };
  return { toEnd, scroll: { ref, onScroll, scrollEventThrottle: 16 } };
}
