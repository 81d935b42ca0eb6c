import type { RefObject } from "react";
import type { FlatList, ScrollViewProps } from "react-native";

/**
 * Reports when the user scrolls the list, its glide afterwards included, and returns the props that
 * the list needs for that. `onDragging` may change between renders.
 */
export type UseScrollInput = <Item>(
  list: RefObject<FlatList<Item> | null>,
  onDragging: (dragging: boolean) => void,
) => ScrollViewProps;
