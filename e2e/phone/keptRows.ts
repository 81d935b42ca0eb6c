import type { Frame } from "./layout";
import type { ViewNode, ViewTree } from "./viewTree";

/** What the phone needs to know of its scroll views, and how it moves one. */
type Scrolling = {
  frameOf(node: ViewNode): Frame | undefined;
  offsetOf(list: ViewNode): number;
  scroll(list: ViewNode, to: number): void;
};

/**
 * How both systems keep the place of a list that asks for it (`maintainVisibleContentPosition`): before
 * a change they choose the first row in sight, from the one on that the list names, and afterwards they
 * scroll as far as that row has moved.
 */
export class KeptRows {
  private readonly chosen = new Map<number, { row: ViewNode; y: number }>();

  constructor(
    private readonly tree: ViewTree,
    private readonly scrolling: Scrolling,
  ) {}

  choose(): void {
    this.chosen.clear();
    for (const list of this.tree.all()) {
      const kept = list.props.maintainVisibleContentPosition as
        | { minIndexForVisible: number }
        | undefined;
      if (!kept) continue;
      const rows = list.children.at(-1)?.children.slice(kept.minIndexForVisible) ?? [];
      const endOf = ({ y, height }: Frame) => y + height;
      for (const row of rows) {
        const frame = this.scrolling.frameOf(row);
        if (!frame || endOf(frame) <= this.scrolling.offsetOf(list)) continue;
        this.chosen.set(list.tag, { row, y: frame.y });
        break;
      }
    }
  }

  keep(): void {
    for (const list of this.tree.all()) {
      const { row, y = 0 } = this.chosen.get(list.tag) ?? {};
      const now = row && this.tree.current(row) && this.scrolling.frameOf(row);
      if (!now || !list.props.maintainVisibleContentPosition || now.y === y) continue;
      this.scrolling.scroll(list, this.scrolling.offsetOf(list) + now.y - y);
    }
  }
}
