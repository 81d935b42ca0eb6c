import type { FlatList } from "react-native";
import type { MountedRows } from "./mountedRowsPort";
import { rowElement } from "./rowElement";

export const mountedRows: MountedRows = {
  holds: (list, key) => find(list, key) !== undefined,
  place(list, { key, fromTop = 0 }) {
    const found = key === undefined ? undefined : find(list, key);
    if (!found) return false;
    const { node, row } = found;
    const strayed = row.getBoundingClientRect().top - node.getBoundingClientRect().top - fromTop;
    // The list is upside down.
    if (Math.abs(strayed) >= 1) node.scrollTop -= strayed;
    return true;
  },
};

function find<Item>(list: FlatList<Item> | null, key: string) {
  const node: unknown = list?.getScrollableNode();
  const row = node instanceof HTMLElement && rowElement(node, key);
  return row ? { node, row } : undefined;
}
