import type { Ref } from "react";
import { FlatList, type FlatListProps } from "react-native";
import { moveMountedRows } from "./movedRows";

// React Native 0.86 waits for so many scrolls, and may hear only once of several.
moveMountedRows((waits) => ({ pendingScrollUpdateCount: waits ? 1 : 0 }));

/** A list that only renders the rows in sight and their neighbours. */
export function LongList<Item>(props: FlatListProps<Item> & { ref?: Ref<FlatList<Item>> }) {
  // On Android React Native 0.86 also detaches the native views of rows out of sight. When others go
  // at the same time, its `ReactViewGroup` ends the app: "Required value was null".
  return <FlatList removeClippedSubviews={false} {...props} />;
}
