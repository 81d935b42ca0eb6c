import type { Kept } from "./listPlacePort";
import { rowElement } from "./rowElement";
import type { Ends } from "./rowHeights";

/** A row and how far its edge is from the list's newest end. */
type Noted = { row: Element; fromEnd: number };

/** How many more rows are noted, in case the list removes some. */
const SPARE = 5;

const NOTE_MS = 100;

const places = new WeakMap<HTMLElement, KeptPlace>();

/**
 * Keeps the place of an inverted list in a browser, before each change is painted. The browser's own
 * scroll anchoring is switched off: it keeps the newest row in sight, which is the one that grows, does
 * nothing at the list's end, and Safari has none.
 */
export class KeptPlace {
  /** Told how far the list was scrolled to keep its place. */
  onShift: (by: number) => void = () => {};
  private kept: Kept | undefined;
  /** The first of them that is still there counts. */
  private noted: readonly Noted[] = [];
  /** Where the list was scrolled to, as far as the browser has told. */
  private scrollTop = 0;
  private noting: ReturnType<typeof setTimeout> | undefined;

  /** The one of this list. */
  static of(list: HTMLElement): KeptPlace {
    const known = places.get(list);
    if (known) return known;
    const place = new KeptPlace(list);
    places.set(list, place);
    return place;
  }

  private constructor(private readonly list: HTMLElement) {
    list.style.setProperty("overflow-anchor", "none");
    list.addEventListener("scroll", () => this.scrolled(), { passive: true });
    const [content] = list.children;
    if (!content) return;
    new ResizeObserver(this.restore).observe(content);
    new MutationObserver(() => this.drawn()).observe(content, { childList: true });
  }

  keep(kept: Kept | undefined): void {
    if (this.kept === kept) return;
    this.restore();
    this.kept = kept;
    this.placed();
  }

  /** Unknown for a row that isn't mounted, and while the list is covered. */
  endsOf(key: string): Ends | undefined {
    const { list } = this;
    const row = list.offsetHeight > 0 && rowElement(list, key);
    if (!row) return;
    this.restore();
    const edge = list.getBoundingClientRect().bottom;
    const { top, bottom } = row.getBoundingClientRect();
    return { top: edge - top, end: edge - bottom };
  }

  /** The app has scrolled the list: whatever is to stay stands right now. */
  placed(): void {
    const { kept, list } = this;
    this.scrollTop = list.scrollTop;
    // A browser lays out no covered screen.
    if (kept && list.offsetHeight === 0) return;
    this.noted = this.rowsToKeep().map((row) => ({ row, fromEnd: this.fromEnd(row) }));
  }

  /** After a jump the list draws the rows only now, and may remove all that were noted before. */
  private drawn(): void {
    if (this.kept && !this.noted.some(({ row }) => row.isConnected)) this.placed();
  }

  private scrolled(): void {
    const { scrollTop } = this.list;
    if (scrollTop === this.scrollTop) return;
    this.scrollTop = scrollTop;
    if (!this.kept) return;
    // Measuring at each frame would make the scrolling stutter, and a row that was in sight does as well.
    this.noting ??= setTimeout(() => {
      this.noting = undefined;
      this.restore();
      this.placed();
    }, NOTE_MS);
  }

  /** Makes up at once for what has come, gone and grown since the last frame. */
  readonly restore = (): void => {
    const { list } = this;
    const noted = this.noted.find(({ row }) => row.isConnected);
    if (!noted || list.offsetHeight === 0) return;
    const by = this.fromEnd(noted.row) - noted.fromEnd;
    if (Math.abs(by) < 0.5) return;
    // A list that has become shorter than it was scrolled is at its far end by now.
    const isAtFarEnd = list.scrollTop + list.clientHeight >= list.scrollHeight - 1;
    const before = isAtFarEnd ? Math.max(this.scrollTop, list.scrollTop) : list.scrollTop;
    list.scrollTop = before + by;
    this.scrollTop = list.scrollTop;
    this.noted = this.noted.map(({ row, fromEnd }) => ({ row, fromEnd: fromEnd + by }));
    this.onShift(this.scrollTop - before);
  };

  private fromEnd(row: Element): number {
    const { top, bottom } = row.getBoundingClientRect();
    // A text that is read grows at its end, and a card has its buttons there.
    return this.toEnd(this.kept?.key === undefined ? top : bottom);
  }

  private toEnd(edge: number): number {
    return this.list.scrollTop + this.list.getBoundingClientRect().bottom - edge;
  }

  private rowsToKeep(): readonly Element[] {
    const { kept, list } = this;
    if (!kept) return [];
    if (kept.key !== undefined) {
      const row = rowElement(list, kept.key);
      return row ? [row] : [];
    }
    // The one at the upper edge, and some below it. In the page the newest stands first.
    const { top, bottom } = list.getBoundingClientRect();
    const cells = [...(list.firstElementChild?.children ?? [])];
    const at = cells.findIndex((cell) => cell.getBoundingClientRect().top <= top + 1);
    const near = cells.slice(Math.max(0, at - SPARE), at + 1).reverse();
    const rows = near.flatMap((cell) => cell.querySelector("[id]") ?? []);
    // After a jump there may be none yet. The list soon removes those that are out of sight.
    const [upper] = rows;
    return upper && upper.getBoundingClientRect().top < bottom ? rows : [];
  }
}
