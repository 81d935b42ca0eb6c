import { type FlatListProps, Platform, StyleSheet } from "react-native";
import { KeyboardAvoidingPage } from "@/design";
import { LongList } from "./LongList";
import { useListBottom } from "./useListBottom";

/** A list in a sheet, whose rows can be pressed while the keyboard is up. */
export function SheetList<Item>({ contentContainerStyle, ...props }: FlatListProps<Item>) {
  const paddingBottom = useListBottom(24);
  const list = (
    <LongList
      {...props}
      // All of them render again with each letter of a search.
      initialNumToRender={20}
      windowSize={5}
      // Else a finger that goes down drags Android's sheet away instead of scrolling back up.
      nestedScrollEnabled
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode="on-drag"
      contentContainerStyle={[{ paddingBottom }, contentContainerStyle]}
    />
  );
  // An iPhone scrolls any list, which closes the keyboard. Android doesn't scroll one that fits behind it.
  return Platform.OS === "android" ? (
    <KeyboardAvoidingPage style={styles.fill}>{list}</KeyboardAvoidingPage>
  ) : (
    list
  );
}

const styles = StyleSheet.create({
  fill: { flexGrow: 1, flexShrink: 1, minHeight: 0 },
});
