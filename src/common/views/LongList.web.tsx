import type { Ref } from "react";
import { FlatList, type FlatListProps, VirtualizedList } from "react-native";
import { type Cells, type ListProps, moveMountedRows } from "./movedRows";

/** The mounted rows, and whether others that came in front of them are measured. */
type MeasuredCells = Cells & { moved?: Measuring };
type Measuring = { doneAt: number };
type List = {
  _scrollMetrics: { timestamp: number };
  _adjustCellsAroundViewport(props: ListProps, cells: MeasuredCells): MeasuredCells;
};

moveMountedRows((waits, { cellsAroundViewport }) => ({
  cellsAroundViewport: { ...cellsAroundViewport, moved: waits ? measuring() : undefined },
}));

// react-native-web 0.21 doesn't wait for the scroll, as React Native has done since.
const list = VirtualizedList.prototype as unknown as List;
const adjust = list._adjustCellsAroundViewport;
list._adjustCellsAroundViewport = function (props, cells) {
  const { last, moved } = cells;
  const waits = moved && this._scrollMetrics.timestamp <= moved.doneAt;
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
