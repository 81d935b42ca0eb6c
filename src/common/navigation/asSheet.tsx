import type { ComponentType } from "react";
import { StyleSheet, View } from "react-native";

const wrappers = new WeakMap<object, unknown>();

/**
 * Wraps a sheet's screen in a native view, since a phone sizes a sheet by the first one in it. A page
 * always gets the same wrapper, so a route may say `getComponent: () => asSheet(Page)`.
 */
export function asSheet<Props extends object>(Page: ComponentType<Props>): ComponentType<Props> {
  const known = wrappers.get(Page) as ComponentType<Props> | undefined;
  if (known) return known;

  const Sheet = (props: Props) => (
    <View style={styles.whole} collapsable={false}>
      <Page {...props} />
    </View>
  );
  Sheet.displayName = `Sheet(${Page.displayName || Page.name || "Page"})`;
  wrappers.set(Page, Sheet);
  return Sheet;
}

const styles = StyleSheet.create({ whole: { flex: 1 } });
