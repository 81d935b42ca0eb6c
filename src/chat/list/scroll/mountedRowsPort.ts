import type { FlatList } from "react-native";
import type { ListedRow } from "./indexScroller";
import type { PlaceKeeper } from "./placeKeeper";

/** The rows for which the list has views at the moment. */
export type MountedRows = {
  /** Tells how far it has scrolled the list. Absent where the list keeps its place by itself. */
  keeper?<Item>(list: () => FlatList<Item> | null, onShift: (by: number) => void): PlaceKeeper;
  /** Scrolls a row exactly into place. False when its position can't be measured. */
  place<Item>(list: FlatList<Item> | null, row: ListedRow): boolean;
};
