import { useRef, useState } from "react";
import type { LayoutChangeEvent, NativeScrollEvent } from "react-native";

/**
 * Whether a scroll view hides something at its end, by the props that it takes: `hasMore` is for a fade
 * there.
 */
export function useMoreAhead(direction: "down" | "right") {
  const down = direction === "down";
  const [hasMore, setHasMore] = useState(false);
  const sizes = useRef({ view: 0, content: 0, scrolled: 0 });
  const note = (change: Partial<typeof sizes.current>) => {
    const { view, content, scrolled } = Object.assign(sizes.current, change);
    setHasMore(view > 0 && content - view - scrolled > 1);
  };
  return {
    hasMore,
    onLayout: ({ nativeEvent: { layout } }: LayoutChangeEvent) =>
      note({ view: down ? layout.height : layout.width }),
    onContentSizeChange: (width: number, height: number) =>
      note({ content: down ? height : width }),
    onScroll: ({ nativeEvent }: { nativeEvent: NativeScrollEvent }) => {
      const { x, y } = nativeEvent.contentOffset;
      note({ scrolled: down ? y : x });
    },
    // With more, Android may keep the last scroll to itself.
    scrollEventThrottle: 16,
  };
}
