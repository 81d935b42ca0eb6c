import { type RefObject, useEffect, useRef, useState } from "react";
import type { FlatList, NativeScrollEvent, NativeSyntheticEvent } from "react-native";
import { useServices } from "@/services/useServices";
import { nextFollowing } from "./following";
import { createIndexScroller } from "./indexScroller";
import { useScrollInput } from "./useScrollInput";

/** 1 is the edge away from the newest end: the top. */
const AT_TOP = 1;

/**
 * Keeps the list at its newest end until the user scrolls away, and again once they are back.
 * Offsets count from that end.
 */
export function useFollowing<Item>(list: RefObject<FlatList<Item> | null>) {
  const { scheduler } = useServices().runtime;
  const [following, setFollowing] = useState(true);
  const place = useRef({ offset: 0, dragging: false });
  const [scroller] = useState(() => createIndexScroller(() => list.current, scheduler, AT_TOP));
  useEffect(() => scroller.cancel, [scroller]);

  const input = useScrollInput(list, (dragging) => {
    place.current.dragging = dragging;
    // Whoever takes the list by hand wants to go elsewhere.
    if (dragging) scroller.cancel();
  });

  return {
    following,
    scrollProps: {
      ...input,
      scrollEventThrottle: 32,
      onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
        const { dragging } = place.current;
        const offset = nativeEvent.contentOffset.y;
        place.current.offset = offset;
        if (scroller.isScrolling()) return;
        setFollowing((before) => nextFollowing(before, offset, dragging));
      },
      onContentSizeChange() {
        const { offset, dragging } = place.current;
        if (!following || dragging || offset <= 1) return;
        list.current?.scrollToOffset({ offset: 0, animated: false });
      },
    },
    toEnd() {
      scroller.cancel();
      setFollowing(true);
      list.current?.scrollToOffset({ offset: 0, animated: true });
    },
    toIndex(find: () => number) {
      if (find() < 0) return;
      setFollowing(false);
      scroller.scrollTo(find);
    },
  };
}
