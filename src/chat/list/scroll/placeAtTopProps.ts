import type { FlatList } from "react-native";

/**
 * Scrolls the row with the key to the list's top. False when the row's position can't be measured.
 */
export type PlaceAtTop = <Item>(list: FlatList<Item> | null, key: string | undefined) => boolean;
