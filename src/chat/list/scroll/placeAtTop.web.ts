import type { PlaceAtTop } from "./placeAtTopProps";
import { rowElement } from "./rowElement";

export const placeAtTop: PlaceAtTop = (list, key) => {
  const node: unknown = list?.getScrollableNode();
  if (!(node instanceof HTMLElement) || key === undefined) return false;
  const row = rowElement(node, key);
  if (!row) return false;
  const strayed = row.getBoundingClientRect().top - node.getBoundingClientRect().top;
  // The list is upside down.
  if (Math.abs(strayed) >= 1) node.scrollTop -= strayed;
  return true;
};
