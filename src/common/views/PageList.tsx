import type { Ref } from "react";
import type { FlatList, FlatListProps } from "react-native";
import { LongList } from "./LongList";

type Props<Item> = FlatListProps<Item> & { ref?: Ref<FlatList<Item>> };

/**
 * A list that fills a page. It renders three screens above and below, where React Native's own would
 * render ten. Give it rows that `memo` wraps: each batch of new rows renders all earlier ones again.
 */
export const PageList = <Item,>(props: Props<Item>) => (
  <LongList initialNumToRender={20} windowSize={7} {...props} />
);
