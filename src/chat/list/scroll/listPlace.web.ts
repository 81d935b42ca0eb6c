import { KeptPlace } from "./keptPlace";
import type { Kept, ListPlaceInputs, ListPlacePort } from "./listPlacePort";
import { rowElement } from "./rowElement";
import type { Ends } from "./rowHeights";

/** Where a browser's list stands. What has been rendered can be measured at once. */
export class ListPlace implements ListPlacePort {
  readonly isLate = false;
  /** As far as the browser has told. */
  offset = 0;

  constructor(private readonly inputs: ListPlaceInputs) {}

  isTold = () => true;

  keep(kept: Kept | undefined): void {
    this.keeper?.keep(kept);
  }

  endsOf(key: string): Ends | undefined {
    return this.keeper?.endsOf(key) ?? this.inputs.rows.endsOf(key, this.offset);
  }

  moveBy(by: number): void {
    // Rows may have come since the last frame. Moving the list would pass over them.
    this.keeper?.restore();
    this.moveTo((this.node?.scrollTop ?? this.offset) + by);
  }

  toEnd(isAnimated = false): void {
    if (isAnimated) this.inputs.list()?.scrollToOffset({ offset: 0, animated: true });
    else this.moveTo(0);
  }

  show(key: string | undefined): boolean {
    const { node } = this;
    const row = node && key !== undefined && rowElement(node, key);
    if (!row) return false;
    const strayed = row.getBoundingClientRect().top - node.getBoundingClientRect().top;
    // The list is upside down.
    if (Math.abs(strayed) >= 1) node.scrollTop -= strayed;
    this.keeper?.placed();
    return true;
  }

  scrolled(offset: number): number {
    const by = offset - this.offset;
    this.offset = offset;
    return by;
  }

  private moveTo(wanted: number): void {
    this.offset = Math.max(0, wanted);
    this.inputs.list()?.scrollToOffset({ offset: this.offset, animated: false });
    this.keeper?.placed();
  }

  private get node(): HTMLElement | undefined {
    const node = this.inputs.list()?.getScrollableNode();
    return node instanceof HTMLElement ? node : undefined;
  }

  private get keeper(): KeptPlace | undefined {
    const { node } = this;
    const keeper = node && KeptPlace.of(node);
    if (keeper) keeper.onShift = this.shifted;
    return keeper;
  }

  private readonly shifted = (by: number): void => {
    this.offset += by;
  };
}
