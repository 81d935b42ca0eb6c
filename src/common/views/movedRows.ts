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
};

/** How many rows have come in front of the last mounted one. */
export function movedBy(props: ListProps, state: ListState): number {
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
