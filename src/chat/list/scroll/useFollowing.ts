import { type RefObject, useEffect, useLayoutEffect, useState } from "react";
import {
  type FlatList,
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  Platform,
  type ScrollViewProps,
} from "react-native";
import { useStore } from "zustand";
import { useKeptPress } from "@/common/gestures/useKeptPress";
import { useKeyboardShown } from "@/design";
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
  /** The row that stays in its place: an edited message or an open request. */
  held: string | undefined;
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
    const keeper = mountedRows.keeper?.(
      () => list.current,
      (by) => position.shifted(by),
    );
    const position: ListPosition = new ListPosition({
      rows,
      scroller,
      scrollTo(offset, animated = false) {
        list.current?.scrollToOffset({ offset, animated });
        keeper?.placed();
      },
      keeper,
      seeksFocus: Platform.OS === "android",
      now: scheduler.now,
    });
    return { position, scroller };
  });
  useEffect(() => scroller.cancel, [scroller]);
  useLayoutEffect(() => position.write(writing));
  const isAtEnd = useStore(position.isAtEnd);
  const held = useStore(position.held);
  const keyboardShown = useKeyboardShown();
  const input = useScrollInput(list, (dragging) => position.dragged(dragging));
  const keptPress = useKeptPress(list, position.isDragged);

  return {
    following: isAtEnd && writing === undefined && held === undefined,
    held,
    position,
    scrollProps: {
      ...input,
      ...keptPress,
      // A phone tells of a press by the first, a browser by the second.
      onTouchStart: position.touched,
      onPointerDown: position.touched,
      onLayout: ({ nativeEvent }: LayoutChangeEvent) =>
        position.resized(nativeEvent.layout.height, keyboardShown),
      onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
        position.scrolled(nativeEvent.contentOffset.y, nativeEvent.layoutMeasurement.height);
      },
      onContentSizeChange: () => position.contentResized(),
    },
  };
}
