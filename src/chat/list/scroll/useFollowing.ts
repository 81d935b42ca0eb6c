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
import { type CardField, ListPosition } from "./listPosition";
import { mountedRows } from "./mountedRows";
import { openRow } from "./openRow";
import type { Kept } from "./placeKeeper";
import type { RowHeights } from "./rowHeights";
import { useScrollInput } from "./useScrollInput";

/** As a `viewPosition`: the list is inverted, so its far edge is the top. */
const AT_TOP = 1;

type Following = {
  /** What stays in its place; nothing while the list follows its newest end. */
  held: Kept | undefined;
  position: ListPosition;
  /** Makes a change by which a press opens or closes something in a row. */
  open: (key: string, change: () => void) => void;
  scrollProps: ScrollViewProps;
};

/** Tells a `ListPosition` what happens to the list, and scrolls the list as it says. */
export function useFollowing<Item>(
  list: RefObject<FlatList<Item> | null>,
  rows: RowHeights,
  edited: string | undefined,
  field: CardField | undefined,
): Following {
  const { scheduler } = useServices().runtime;
  const [{ position, scroller, open }] = useState(() => {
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
    // In a browser `holdPressed` keeps what was pressed in its place.
    const open: Following["open"] = keeper
      ? (_key, change) => change()
      : openRow({ position, rows, scheduler });
    return { position, scroller, open };
  });
  useEffect(() => scroller.cancel, [scroller]);
  useLayoutEffect(() => position.write(edited, field));
  const held = useStore(position.held);
  const keyboardShown = useKeyboardShown();
  const input = useScrollInput(list, (dragging) => position.dragged(dragging));
  const keptPress = useKeptPress(list, position.isDragged);

  return {
    held,
    position,
    open,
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
