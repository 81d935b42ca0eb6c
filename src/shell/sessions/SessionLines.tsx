import { Fragment } from "react";
import { StyleSheet, View } from "react-native";
import { pick, side, useSpec, useTheme } from "@/design";
import { SessionLine } from "./SessionLine";
import type { SessionItem } from "./sessionItems";

export type SessionLinesProps = {
  items: readonly SessionItem[];
  onOpen: (item: SessionItem) => void;
  /** What the page keeps free at its sides; the rows reach out so that their text stands on that edge. */
  gutter: number;
  /** Without the page's colour, for a list on a sheet. */
  clear?: boolean;
};

export function SessionLines({ items, onOpen, gutter, clear }: SessionLinesProps) {
  const { skin, color } = useTheme();
  const textEdge = side(pick(useSpec("thread-row")).root.padding, 3) ?? 0;
  const line = [styles.line, { marginLeft: textEdge, backgroundColor: color.separator }];
  return (
    <View style={{ marginHorizontal: gutter - textEdge }}>
      {items.map((item, index) => (
        <Fragment key={item.session.session_id}>
          {skin === "ios" && index > 0 ? <View style={line} /> : null}
          <SessionLine item={item} onPress={() => onOpen(item)} clear={clear} />
        </Fragment>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ line: { height: StyleSheet.hairlineWidth } });
