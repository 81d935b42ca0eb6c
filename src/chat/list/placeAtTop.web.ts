import type { PlaceAtTop } from "./placeAtTopProps";

export const placeAtTop: PlaceAtTop = (list, key) => {
  const node: unknown = list?.getScrollableNode();
  if (!(node instanceof HTMLElement) || key === undefined) return false;
  const row = node.querySelector(`[id="${CSS.escape(key)}"]`);
  if (!row) return false;
  const strayed = row.getBoundingClientRect().top - node.getBoundingClientRect().top;
  // The list is upside down.
  if (Math.abs(strayed) >= 1) node.scrollTop -= strayed;
  return true;
};
