import { type RefObject, useEffect, useRef, useState } from "react";
import type {
  FlatList,
  LayoutChangeEvent,
  NativeScrollEvent,
  NativeSyntheticEvent,
  ScrollViewProps,
  TextInput,
} from "react-native";
import { useServices } from "@/services/useServices";
import { nextFollowing } from "./following";
import { hiddenAbove } from "./hiddenAbove";
import { createIndexScroller, type ListedRow } from "./indexScroller";
import { placeAtTop } from "./placeAtTop";
import { useScrollInput } from "./useScrollInput";

export type ListScroll = {
  /** The list stays at its newest end. */
  following: boolean;
  /** What the list shows, by the latest scroll event. Offsets count from the newest end. */
  view: RefObject<{ offset: number; height: number; dragging: boolean }>;
  scrollProps: ScrollViewProps;
  toEnd(): void;
  toRow(row: ListedRow): void;
  /** At once, as if the user had scrolled there. */
  moveTo(offset: number): void;
};

/** From further away than this, the list jumps to its newest end without animation. */
const FAR = 2000;
/** Every on-screen keyboard is at least this high; notices and a longer draft are not. */
const KEYBOARD_HEIGHT = 150;
/** At offset 0 a browser doesn't anchor the scroll position, so new rows would push a field away. */
const ANCHORED = 1;
const anchor = (list: Pick<FlatList, "scrollToOffset"> | null) =>
  list?.scrollToOffset({ offset: ANCHORED, animated: false });
/** As a `viewPosition`: the list is inverted, so its far edge is the top. */
const AT_TOP = 1;

/**
 * Keeps the list at its newest end until the user scrolls away, and again once they are back.
 * While the user writes, into a card's `field` or an `edited` row, it stays where it is, and brings
 * that back into sight when a keyboard takes half of the list.
 */
export function useFollowing<Item>(
  list: RefObject<FlatList<Item> | null>,
  field: TextInput | null,
  edited?: ListedRow,
): ListScroll {
  const { scheduler } = useServices().runtime;
  const [isAtEnd, setFollowing] = useState(true);
  const writing = field !== null || edited !== undefined;
  const following = isAtEnd && !writing;
  const view = useRef({ offset: 0, height: 0, dragging: false });
  /** How high all rows are together. */
  const content = useRef(0);
  /** The same, as it was when another screen came to cover this one. */
  const contentBefore = useRef<number>(undefined);
  const [scroller] = useState(() =>
    createIndexScroller(() => list.current, {
      scheduler,
      viewPosition: AT_TOP,
      place: ({ key }) => placeAtTop(list.current, key),
    }),
  );
  useEffect(() => scroller.cancel, [scroller]);

  useEffect(() => {
    if (writing && view.current.offset < ANCHORED) anchor(list.current);
  }, [list, writing]);

  const input = useScrollInput(list, (dragging) => {
    view.current.dragging = dragging;
    // A drag by the user overrides a scroll that is under way.
    if (dragging) scroller.cancel();
  });

  const showWriting = () => {
    if (field) {
      void hiddenAbove(list.current, field).then((by) => {
        const offset = view.current.offset + by;
        if (by > 0) list.current?.scrollToOffset({ offset, animated: false });
      });
    } else if (edited) scroller.scrollTo(edited);
  };

  /** Keeps what somebody reads in its place when the list has `lost` so much of its height. */
  const keepPlace = (lost: number) => {
    // Nothing has anchored the list while it was covered.
    const grown = content.current - (contentBefore.current ?? content.current);
    contentBefore.current = undefined;
    // The list hangs on its lower edge. A keyboard pushes it up, as in any chat; whatever else comes
    // and goes above the composer does not.
    const isPushed = writing || Math.abs(lost) >= KEYBOARD_HEIGHT;
    const by = isPushed ? grown : grown + lost;
    if (following || by === 0) return;
    const offset = Math.max(0, view.current.offset + by);
    list.current?.scrollToOffset({ offset, animated: false });
    // The height may change again before the list tells of that.
    view.current.offset = offset;
  };

  return {
    following,
    view,
    scrollProps: {
      ...input,
      scrollEventThrottle: 32,
      onLayout({ nativeEvent }: LayoutChangeEvent) {
        const { height } = nativeEvent.layout;
        // A browser lays out no covered screen.
        if (height === 0) {
          contentBefore.current = content.current;
          return;
        }
        const lost = view.current.height - height;
        view.current.height = height;
        if (lost > 0) showWriting();
        keepPlace(lost);
      },
      onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
        // Of a covered screen a browser may report the end as a scroll.
        if (nativeEvent.layoutMeasurement.height === 0) return;
        const offset = nativeEvent.contentOffset.y;
        const { dragging } = view.current;
        view.current.offset = offset;
        // A scroll to the end may have been under way when the user began to write.
        if (writing && !dragging && offset < ANCHORED) anchor(list.current);
        if (scroller.isScrolling()) return;
        setFollowing((before) => nextFollowing(before, offset, dragging));
      },
      onContentSizeChange(_width: number, height: number) {
        if (height > 0) content.current = height;
        if (!following || view.current.dragging) return;
        list.current?.scrollToOffset({ offset: 0, animated: false });
      },
    },
    toEnd() {
      const isFar = view.current.offset > FAR;
      setFollowing(true);
      scroller.cancel();
      if (isFar) scroller.scrollTo({ index: () => 0 });
      else list.current?.scrollToOffset({ offset: 0, animated: true });
    },
    toRow(row) {
      if (row.index() < 0) return;
      setFollowing(false);
      scroller.scrollTo(row);
    },
    moveTo(offset) {
      scroller.cancel();
      setFollowing(nextFollowing(true, offset, true));
      list.current?.scrollToOffset({ offset: Math.max(0, offset), animated: false });
    },
  };
}
