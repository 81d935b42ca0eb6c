import type { FlatList } from "react-native";

/** Moves the list so that the row with the key begins at its top. False when it can't be told where that is. */
export type PlaceAtTop = <Item>(list: FlatList<Item> | null, key: string | undefined) => boolean;
