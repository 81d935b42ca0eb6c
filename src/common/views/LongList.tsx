import type { Ref } from "react";
import { FlatList, type FlatListProps, VirtualizedList } from "react-native";
import { type ListProps, type ListState, movedBy } from "./movedRows";

type PhoneListState = ListState & {
  /** The mounted rows stay the same until the list has heard of so many scrolls. */
  pendingScrollUpdateCount: number;
};
type ListClass = {
  getDerivedStateFromProps(props: ListProps, state: PhoneListState): PhoneListState;
};

// React Native 0.86 remembers by their index which rows are mounted, and moves that along with the row at
// `minIndexForVisible`. So it unmounts what somebody reads when that index changes, or when many rows come
// between the two. Here the indices move along with the last mounted row.
const lists = VirtualizedList as unknown as ListClass;
const { getDerivedStateFromProps } = lists;

lists.getDerivedStateFromProps = (props, state) => {
  const by = movedBy(props, state);
  const { first, last } = state.cellsAroundViewport;
  const next = getDerivedStateFromProps(
    { ...props, maintainVisibleContentPosition: undefined },
    { ...state, cellsAroundViewport: { first: first + by, last: last + by } },
  );
  // The phone scrolls as far as the rows have moved, and only then does the list know where it stands. It
  // may hear only once of several such scrolls.
  return { ...next, data: props.data, ...(by > 0 && { pendingScrollUpdateCount: 1 }) };
};

/** A list that only renders the rows in sight and their neighbours. */
export function LongList<Item>(props: FlatListProps<Item> & { ref?: Ref<FlatList<Item>> }) {
  // On Android React Native 0.86 also detaches the native views of rows out of sight. When others go
  // at the same time, its `ReactViewGroup` ends the app: "Required value was null".
  return <FlatList removeClippedSubviews={false} {...props} />;
}
