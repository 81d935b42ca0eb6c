import { type RefObject, useEffect, useState } from "react";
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
import { hiddenAbove } from "./hiddenAbove";
import { createIndexScroller } from "./indexScroller";
import { ListPlace } from "./listPlace";
import type { Kept } from "./listPlacePort";
import { ListRules } from "./listRules";
import { openRow } from "./openRow";
import type { RowHeights } from "./rowHeights";
import { useScrollInput } from "./useScrollInput";

/** As a `viewPosition`: the list is inverted, so its far edge is the top. */
const AT_TOP = 1;

type Following = {
  /** What stays in its place; nothing while the list follows its newest end. */
  held: Kept | undefined;
  rules: ListRules;
  /** Makes a change by which a press opens or closes something in a row. */
  open: (key: string, change: () => void) => void;
  scrollProps: ScrollViewProps;
};

/** Tells `ListRules` what happens to the list. */
export function useFollowing<Item>(
  list: RefObject<FlatList<Item> | null>,
  rows: RowHeights,
): Following {
  const { scheduler } = useServices().runtime;
  const [{ rules, scroller, open }] = useState(() => {
    const { now } = scheduler;
    const later = (run: () => void, ms: number) => scheduler.setTimeout(run, ms);
    const place = new ListPlace({ list: () => list.current, rows, now, later });
    const scroller = createIndexScroller(() => list.current, {
      scheduler,
      viewPosition: AT_TOP,
      place: ({ key }) => place.show(key),
    });
    const rules = new ListRules({
      rows,
      place,
      scroller,
      hiddenAbove: (field) => hiddenAbove(list.current, field),
      seeksFocus: Platform.OS === "android",
      now,
      later,
    });
    // In a browser `holdPressed` keeps what was pressed in its place.
    const open: Following["open"] = place.isLate
      ? openRow({ rules, place, rows, scheduler })
      : (_key, change) => change();
    return { rules, scroller, open };
  });
  useEffect(() => scroller.cancel, [scroller]);
  const held = useStore(rules.held);
  const keyboardShown = useKeyboardShown();
  const input = useScrollInput(list, (dragging) => rules.dragged(dragging));
  const keptPress = useKeptPress(list, rules.isDragged);

  return {
    held,
    rules,
    open,
    scrollProps: {
      ...input,
      ...keptPress,
      // A phone tells of a press by the first, a browser by the second.
      onTouchStart: rules.touched,
      onPointerDown: rules.touched,
      onLayout: ({ nativeEvent }: LayoutChangeEvent) =>
        rules.resized(nativeEvent.layout.height, keyboardShown),
      onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
        const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
        rules.scrolled(contentOffset.y, layoutMeasurement.height, contentSize.height);
      },
      onContentSizeChange: () => rules.contentResized(),
    },
  };
}
