import type { Engine } from "./engine";
import type { Scrolling } from "./keptRows";
import type { ViewNode, ViewTree } from "./viewTree";

/** How long Android takes to scroll a list that has got another height. */
const GLIDE_MS = 250;

/**
 * Android scrolls to whatever has the focus by itself: when it gets that, at each letter, and when a list
 * around it changes its height. The first two a list may forbid by `scrollsChildToFocus`. The last takes a
 * moment, and ends if the app scrolls the list meanwhile. All go astray in a list that is upside down, since
 * Android reckons without transforms.
 */
export class FocusScroll {
  private focused?: ViewNode;
  /** How high the lists around it were when they were last placed. */
  private heights: ReadonlyMap<number, number> = new Map();
  private readonly gliding = new Set<number>();

  constructor(
    private readonly tree: ViewTree,
    private readonly engine: Pick<Engine, "after">,
    private readonly scrolling: Scrolling,
  ) {}

  /** The user has done something to a view. */
  happened(view: ViewNode, event: string): void {
    const takesFocus = event === "topFocus" || (event === "topTouchEnd" && view.props.selectable);
    const isWritten = event === "topChange" && view.tag === this.focused?.tag;
    if (takesFocus || isWritten) this.bringIntoSight(view);
    else if (event === "topBlur") this.focused = undefined;
  }

  private bringIntoSight(view: ViewNode): void {
    this.focused = view;
    const lists = this.listsAround(view);
    this.heights = this.heightsOf(lists);
    for (const list of lists) {
      if (list.props.scrollsChildToFocus !== false) this.scroll(list, this.distanceTo(view, list));
    }
  }

  /** All views stand where they belong. */
  placed(): void {
    const view = this.focused && this.tree.current(this.focused);
    if (!view) return;
    const lists = this.listsAround(view);
    const before = this.heights;
    this.heights = this.heightsOf(lists);
    for (const list of lists) {
      const height = before.get(list.tag) ?? 0;
      if (height === this.heights.get(list.tag) || !this.wasInSight(view, list, height)) continue;
      const by = this.distanceTo(view, list);
      this.gliding.add(list.tag);
      this.engine.after(GLIDE_MS, () => {
        if (this.gliding.delete(list.tag)) this.scroll(list, by);
      });
    }
  }

  /** The app scrolls the list. */
  end(list: ViewNode): void {
    this.gliding.delete(list.tag);
  }

  private listsAround(view: ViewNode): readonly ViewNode[] {
    const above = this.tree.parent(view);
    if (!above) return [];
    const others = this.listsAround(above);
    return above.type === "RCTScrollView" ? [above, ...others] : others;
  }

  private heightsOf(lists: readonly ViewNode[]): ReadonlyMap<number, number> {
    return new Map(lists.map((list) => [list.tag, this.scrolling.frameOf(list)?.height ?? 0]));
  }

  /** How far below the list's upper edge a view begins and ends, if there were no transforms. */
  private edgesIn(list: ViewNode, view: ViewNode): readonly [top: number, end: number] {
    const { frameOf, offsetOf } = this.scrolling;
    let top = 0;
    for (let at = view; at.tag !== list.tag; ) {
      const above = this.tree.parent(at) ?? list;
      top += (frameOf(at)?.y ?? 0) - offsetOf(above);
      at = above;
    }
    return [top, top + (frameOf(view)?.height ?? 0)];
  }

  private wasInSight(view: ViewNode, list: ViewNode, height: number): boolean {
    const [top, end] = this.edgesIn(list, view);
    return end >= 0 && top <= height;
  }

  /** How far the list has to go to show all of the view, or as much as it has room for. */
  private distanceTo(view: ViewNode, list: ViewNode): number {
    const [above, end] = this.edgesIn(list, view);
    const below = end - (this.scrolling.frameOf(list)?.height ?? 0);
    return above > 0 ? Math.max(0, Math.min(above, below)) : Math.min(0, Math.max(above, below));
  }

  private scroll(list: ViewNode, by: number): void {
    this.scrolling.scroll(list, this.scrolling.offsetOf(list) + by);
  }
}
