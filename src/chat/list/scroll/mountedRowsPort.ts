import type { FlatList } from "react-native";
import type { ListedRow } from "./indexScroller";

/** The rows for which the list has views at the moment. */
export type MountedRows = {
  /** Whether the row is mounted. Absent where the list keeps its place by itself. */
  holds?<Item>(list: FlatList<Item> | null, key: string): boolean;
  /** Scrolls a row exactly into place. False when its position can't be measured. */
  place<Item>(list: FlatList<Item> | null, row: ListedRow): boolean;
};
