import { type RefObject, useEffect, useLayoutEffect, useState } from "react";
import type {
  FlatList,
  LayoutChangeEvent,
  NativeScrollEvent,
  NativeSyntheticEvent,
  ScrollViewProps,
} from "react-native";
import { useStore } from "zustand";
import { useServices } from "@/services/useServices";
import { createIndexScroller } from "./indexScroller";
import { ListPosition, type Writing } from "./listPosition";
import { mountedRows } from "./mountedRows";
import type { RowHeights } from "./rowHeights";
import { useScrollInput } from "./useScrollInput";

/** As a `viewPosition`: the list is inverted, so its far edge is the top. */
const AT_TOP = 1;

type Following = {
  /** The list stays at its newest end. */
  following: boolean;
  position: ListPosition;
  scrollProps: ScrollViewProps;
};

/** Tells a `ListPosition` what happens to the list, and scrolls the list as it says. */
export function useFollowing<Item>(
  list: RefObject<FlatList<Item> | null>,
  rows: RowHeights,
  writing: Writing | undefined,
): Following {
  const { scheduler } = useServices().runtime;
  const [{ position, scroller }] = useState(() => {
    const scroller = createIndexScroller(() => list.current, {
      scheduler,
      viewPosition: AT_TOP,
      place: (row) => mountedRows.place(list.current, row),
    });
    const { holds } = mountedRows;
    const position = new ListPosition({
      rows,
      scroller,
      scrollTo: (offset, animated = false) => list.current?.scrollToOffset({ offset, animated }),
      holds: holds && ((key) => holds(list.current, key)),
    });
    return { position, scroller };
  });
  useEffect(() => scroller.cancel, [scroller]);
  useLayoutEffect(() => position.write(writing));
  const isAtEnd = useStore(position.isAtEnd);
  const input = useScrollInput(list, (dragging) => position.dragged(dragging));

  return {
    following: isAtEnd && writing === undefined,
    position,
    scrollProps: {
      ...input,
      scrollEventThrottle: 32,
      onLayout: ({ nativeEvent }: LayoutChangeEvent) => position.resized(nativeEvent.layout.height),
      onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
        position.scrolled(nativeEvent.contentOffset.y, nativeEvent.layoutMeasurement.height);
      },
      onContentSizeChange: (_width: number, height: number) => position.contentResized(height),
    },
  };
}
