import type { Screen } from "./screen";
import type { ViewNode } from "./viewTree";

/** How the app tells the phone that a sheet is as high as its content. */
const FITS = -1;

/**
 * Android's sheets (Material's `BottomSheetBehavior`) let a finger scroll back up only where the first list is that
 * they found when they were laid out. Elsewhere it drags the sheet. React Native has them look again only if they
 * are as high as their content.
 */
export class SheetLists {
  /** By a sheet's tag, that of the list it has found. */
  private readonly found = new Map<number, number | undefined>();

  constructor(private readonly screen: Screen) {}

  /** To be called whenever the views stand where they belong. */
  look(): void {
    for (const { sheet, lists } of this.sheets()) {
      const [height] = sheet.props.sheetAllowedDetents as number[];
      if (this.found.has(sheet.tag) && height !== FITS) continue;
      this.found.set(sheet.tag, lists.find(({ props }) => props.nestedScrollEnabled)?.tag);
    }
  }

  /** The lists that a finger can't scroll back up. */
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
  ...(node.type === "RCTScrollView" ? [node] : []),
  ...node.children.flatMap(listsIn),
];
