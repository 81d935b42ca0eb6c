import { type ComponentType, useEffect, useRef } from "react";
import { View } from "react-native";

/**
 * The header of an inverted list, whose cells stand in the page from its end to its top. It has screen
 * readers and the Tab key go through them from the top.
 */
export const ReadingOrder: ComponentType | undefined = () => {
  const ref = useRef<View>(null);
  useEffect(() => {
    const owner: unknown = ref.current;
    const content = owner instanceof HTMLElement && owner.parentElement?.parentElement;
    if (!content) return;
    const arrange = () => {
      const cells = [...content.children].filter(
        (cell): cell is HTMLElement => cell instanceof HTMLElement && !cell.contains(owner),
      );
      number(cells);
      // What an element owns is read in this order, wherever it stands.
      owner.setAttribute("aria-owns", cells.map(idOf).reverse().join(" "));
    };
    content.style.setProperty("reading-flow", "source-order");
    // For `design/layers/lostFocus`.
    content.dataset.reads = "upwards";
    arrange();
    const observer = new MutationObserver(arrange);
    observer.observe(content, { childList: true });
    return () => observer.disconnect();
  }, []);
  return <View ref={ref} />;
};

let ids = 0;

function idOf(cell: HTMLElement): string {
  cell.id ||= `cell-${++ids}`;
  return cell.id;
}

const numbers = new WeakMap<HTMLElement, number>();

/**
 * The Tab key goes from the lowest number to the highest. Each change of one costs the browser a layout,
 * so the cells keep theirs when others come before or after them.
 */
function number(cells: readonly HTMLElement[]): void {
  const at = cells.findIndex((cell) => numbers.has(cell));
  const known = cells[at];
  let next = known ? at + (numbers.get(known) ?? 0) : 0;
  for (const cell of cells) {
    const now = numbers.get(cell);
    if (now !== undefined && now <= next) {
      next = now;
    } else {
      numbers.set(cell, next);
      cell.style.setProperty("reading-order", `${next}`);
    }
    next -= 1;
  }
}
