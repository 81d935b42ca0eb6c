import type { FlatList } from "react-native";
import { KeptPlace } from "./keptPlace";
import type { MountedRows } from "./mountedRowsPort";
import { rowElement } from "./rowElement";

export const mountedRows: MountedRows = {
  keeper(list, onShift) {
    const place = () => {
      const node = nodeOf(list());
      const found = node && KeptPlace.of(node);
      if (found) found.onShift = onShift;
      return found;
    };
    return {
      offset: () => place()?.offset(),
      keep: (kept) => place()?.keep(kept),
      placeOf: (key) => place()?.placeOf(key),
      restore: () => place()?.restore(),
      placed: () => place()?.placed(),
    };
  },
  place(list, { key }) {
    const node = nodeOf(list);
    const row = node && key !== undefined && rowElement(node, key);
    if (!row) return false;
    const strayed = row.getBoundingClientRect().top - node.getBoundingClientRect().top;
    // The list is upside down.
    if (Math.abs(strayed) >= 1) node.scrollTop -= strayed;
    KeptPlace.of(node).placed();
    return true;
  },
};

function nodeOf<Item>(list: FlatList<Item> | null): HTMLElement | undefined {
  const node: unknown = list?.getScrollableNode();
  return node instanceof HTMLElement ? node : undefined;
}
