import { VirtualizedList } from "react-native";

/** What React Native's lists are given, and keep from render to render. Their types don't tell. */
export type ListProps = {
  data: unknown;
  getItem(data: unknown, index: number): unknown;
  getItemCount(data: unknown): number;
  keyExtractor(item: unknown, index: number): string;
  maintainVisibleContentPosition?: object;
};
/** The first and the last mounted row. */
export type Cells = { first: number; last: number };
export type ListState = {
  cellsAroundViewport: Cells;
  renderMask: { numCells(): number };
  /** What the list was last rendered with. */
  data?: unknown;
  isKept?: boolean;
};

/**
 * React Native's lists remember by their index which rows are mounted, and so may unmount what somebody
 * reads when others come before it. Here the indices move along with the last mounted row, and then stay
 * until the list has heard how far it was scrolled for that. `wait` returns what has to change in its state
 * for this waiting to begin or to end.
 */
export function moveMountedRows(wait: (waits: boolean, state: ListState) => object): void {
  const lists = VirtualizedList as unknown as {
    getDerivedStateFromProps(props: ListProps, state: ListState): ListState;
  };
  const { getDerivedStateFromProps } = lists;
  lists.getDerivedStateFromProps = (props, state) => {
    const by = movedBy(props, state);
    const cells = state.cellsAroundViewport;
    const { cellsAroundViewport, ...others } = getDerivedStateFromProps(
      // A phone's list would also move them, along with the row that has this index by now.
      { ...props, maintainVisibleContentPosition: undefined },
      { ...state, cellsAroundViewport: { first: cells.first + by, last: cells.last + by } },
    );
    const isKept = props.maintainVisibleContentPosition !== undefined;
    const next = {
      ...others,
      cellsAroundViewport: { ...cells, ...cellsAroundViewport },
      data: props.data,
      isKept,
    };
    if (by > 0) return { ...next, ...wait(true, next) };
    // A list that keeps no place any more may never be scrolled.
    return state.isKept && !isKept ? { ...next, ...wait(false, next) } : next;
  };
}

/** How many rows have come in front of the last mounted one. */
function movedBy(props: ListProps, state: ListState): number {
  const { data, cellsAroundViewport, renderMask } = state;
  const { last } = cellsAroundViewport;
  const count = props.getItemCount(props.data);
  if (!props.maintainVisibleContentPosition || !data) return 0;
  if (last < 0 || count <= renderMask.numCells()) return 0;
  const keyAt = (list: unknown, index: number) =>
    props.keyExtractor(props.getItem(list, index), index);
  const key = keyAt(data, last);
  for (let index = last; index < count; index++) {
    if (keyAt(props.data, index) === key) return index - last;
  }
  return 0;
}
