import type { Ref } from "react";
import { FlatList, type FlatListProps, VirtualizedList } from "react-native";
import { type Cells, type ListProps, type ListState, movedBy } from "./movedRows";

/** Those that are mounted, and whether others that came in front of them are measured. */
type MeasuredCells = Cells & { moved?: Measuring };
type Measuring = { doneAt: number };
type BrowserListState = ListState & { cellsAroundViewport: MeasuredCells };
type ListClass = {
  getDerivedStateFromProps(props: ListProps, state: BrowserListState): BrowserListState;
  prototype: {
    _scrollMetrics: { timestamp: number };
    _adjustCellsAroundViewport(props: ListProps, cells: MeasuredCells): MeasuredCells;
  };
};

// react-native-web 0.21 remembers by their index which rows are mounted. So when many come in front of
// them, it unmounts what somebody reads. This is how React Native has mended it since: the indices move
// with the rows, and nothing is unmounted before the list hears how far it was scrolled for that.
const lists = VirtualizedList as unknown as ListClass;
const { getDerivedStateFromProps, prototype } = lists;
const adjust = prototype._adjustCellsAroundViewport;

lists.getDerivedStateFromProps = (props, state) => {
  const { first, last, moved } = state.cellsAroundViewport;
  const by = movedBy(props, state);
  const cellsAroundViewport = { first: first + by, last: last + by };
  const next = getDerivedStateFromProps(props, { ...state, cellsAroundViewport });
  return {
    ...next,
    data: props.data,
    cellsAroundViewport: { ...next.cellsAroundViewport, moved: by > 0 ? measuring() : moved },
  };
};

prototype._adjustCellsAroundViewport = function (props, cells) {
  const { last, moved } = cells;
  // A list that keeps no place any more may never be scrolled for them.
  const isKept = props.maintainVisibleContentPosition !== undefined;
  const waits = isKept && moved && this._scrollMetrics.timestamp <= moved.doneAt;
  return waits && last < props.getItemCount(props.data) ? cells : adjust.call(this, props, cells);
};

/**
 * A scroll that the list hears of earlier is an older one, or comes before it knows the heights of the
 * new rows: the browser lays them out in its next frame, and react-native-web measures them in a timer
 * that it sets then.
 */
function measuring(): Measuring {
  const rows = { doneAt: Number.POSITIVE_INFINITY };
  const done = () => {
    rows.doneAt = Date.now();
  };
  requestAnimationFrame(() => setTimeout(() => setTimeout(done)));
  return rows;
}

/** A list that only renders the rows in sight and their neighbours. */
export function LongList<Item>(props: FlatListProps<Item> & { ref?: Ref<FlatList<Item>> }) {
  return <FlatList {...props} />;
}
