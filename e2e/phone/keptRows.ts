import type { System } from "./device";
import type { Frame } from "./layout";
import type { ViewNode, ViewTree } from "./viewTree";

/** What the phone needs to know of its scroll views, and how it moves one. */
export type Scrolling = {
  frameOf(node: ViewNode): Frame | undefined;
  offsetOf(list: ViewNode): number;
  /** The nearest to that between the list's ends. */
  within(list: ViewNode, to: number): number;
  /** Not beyond its ends, unless it `isFree`. */
  scroll(list: ViewNode, to: number, isFree?: boolean): void;
};

/**
 * How both systems keep the place of a list that asks for it (`maintainVisibleContentPosition`): before
 * a change they choose the first row in sight, from the one on that the list names, and afterwards they
 * scroll as far as that row has moved.
 *
 * Android stops at the list's ends. An iPhone doesn't (React Native's `RCTScrollViewComponentView.mm` sets
 * no limits), and stays beyond them until somebody scrolls, or the list or its content gets another size.
 *
 * When a list no longer asks, only Android forgets the row. An iPhone scrolls as far as it has moved
 * meanwhile, as soon as the list asks again.
 */
export class KeptRows {
  private readonly chosen = new Map<number, { row: ViewNode; y: number }>();
  /** Those that ask, as the phone shows them. */
  private lists: readonly ViewNode[] = [];

  constructor(
    private readonly system: System,
    private readonly tree: ViewTree,
    private readonly scrolling: Scrolling,
  ) {}

  /** Before the views take their new places. */
  choose(): void {
    const { frameOf, offsetOf } = this.scrolling;
    for (const list of this.lists) {
      const rows = list.children.at(-1)?.children.slice(firstToKeep(list)) ?? [];
      const endOf = (row: ViewNode) => {
        const { y, height } = frameOf(row) ?? { y: 0, height: 0 };
        return y + height;
      };
      const row = rows.find((each) => endOf(each) > offsetOf(list)) ?? rows.at(-1);
      if (row) this.chosen.set(list.tag, { row, y: frameOf(row)?.y ?? 0 });
    }
    this.lists = this.tree.all().filter((node) => firstToKeep(node) !== undefined);
    if (this.system === "ios") return;
    const asking = new Set(this.lists.map(({ tag }) => tag));
    for (const tag of this.chosen.keys()) if (!asking.has(tag)) this.chosen.delete(tag);
  }

  /** Once they have taken them. `changed` are those whose place or size is another one now. */
  keep(changed: ReadonlySet<ViewNode>): void {
    const { frameOf, offsetOf, within, scroll } = this.scrolling;
    for (const list of this.lists) {
      const { row, y = 0 } = this.chosen.get(list.tag) ?? {};
      const now = row && frameOf(row);
      // Both go back to an end that has come nearer, and then scroll for the row as well.
      const isResized = [list, ...list.children].some((view) => changed.has(view));
      const from = isResized ? within(list, offsetOf(list)) : offsetOf(list);
      scroll(list, now ? from + now.y - y : from, this.system === "ios");
    }
  }
}

/** The index from which on a list's rows may be kept, if it asks for that. */
function firstToKeep({ props }: ViewNode): number | undefined {
  const kept = props.maintainVisibleContentPosition as { minIndexForVisible: number } | undefined;
  return kept?.minIndexForVisible;
}
