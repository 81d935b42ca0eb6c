import type { RefObject } from "react";
import type { FlatList, ScrollViewProps } from "react-native";

/**
 * Tells when the user moves the list by hand, also while it glides on, and gives what the list needs
 * for that. `onDragging` may change from one drawing to the next.
 */
export type UseScrollInput = <Item>(
  list: RefObject<FlatList<Item> | null>,
  onDragging: (dragging: boolean) => void,
) => ScrollViewProps;
