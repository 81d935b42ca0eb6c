import type { Screen } from "./screen";
import type { ViewNode } from "./viewTree";

/** How the app tells the phone that a sheet is as high as its content. */
const FITS = -1;

/**
 * Which lists Android's sheets leave a finger to (Material's `BottomSheetBehavior`): the one that a sheet has found
 * as it was laid out. React Native's views don't have it look again, unless it is as high as its content.
 */
export class SheetLists {
  /** The list that each sheet has found, by their tags. */
  private readonly found = new Map<number, number | undefined>();

  constructor(private readonly screen: Screen) {}

  /** To be called whenever the views stand where they belong. */
  look(): void {
    for (const { sheet, lists } of this.sheets()) {
      const [height] = sheet.props.sheetAllowedDetents as number[];
      if (this.found.has(sheet.tag) && height !== FITS) continue;
      this.found.set(sheet.tag, lists[0]?.tag);
    }
  }

  /** What a finger can't scroll back up, since it closes the sheet instead. */
  *stuck(): Generator<string> {
    for (const { sheet, lists } of this.sheets()) {
      const known = lists.find(({ tag }) => tag === this.found.get(sheet.tag));
      for (const list of lists) {
        if (!this.scrolls(list) || (known && this.covers(known, list))) continue;
        yield "a pull down on its list closes the sheet, unless it has `movesByHeader`";
      }
    }
  }

  private sheets(): { sheet: ViewNode; lists: ViewNode[] }[] {
    return this.screen.tree
      .all()
      .filter(({ props }) => props.stackPresentation === "formSheet")
      .map((sheet) => ({ sheet, lists: listsIn(sheet) }));
  }

  private scrolls(list: ViewNode): boolean {
    const content = list.children.at(-1);
    if (!content) return false;
    return this.screen.frameOf(content).height > this.screen.frameOf(list).height;
  }

  private covers(known: ViewNode, list: ViewNode): boolean {
    const outer = this.screen.frameOf(known);
    const { y, height } = this.screen.frameOf(list);
    const middle = y + height / 2;
    return middle >= outer.y && middle < outer.y + outer.height;
  }
}

const listsIn = (node: ViewNode): ViewNode[] => [
  ...(node.props.nestedScrollEnabled ? [node] : []),
  ...node.children.flatMap(listsIn),
];
