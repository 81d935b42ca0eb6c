import { StyleSheet, View } from "react-native";
import type { SessionItem } from "@/data/feed/sessionItems";
import { pick, side, useSpec, useTheme } from "@/design";
import { LineBoundary } from "./LineBoundary";
import { SessionLine } from "./SessionLine";

export type SessionLinesProps = {
  items: readonly SessionItem[];
  onOpen: (item: SessionItem) => void;
  /** What the page keeps free at its sides. */
  gutter: number;
};

/** A few sessions, all rendered at once. */
export function SessionLines({ items, onOpen, gutter }: SessionLinesProps) {
  return (
    <View style={useLineMargin(gutter)}>
      {items.map((item, index) => (
        <LineBoundary key={item.session.session_id} item={item}>
          {index > 0 ? <BetweenLines /> : null}
          <SessionLine item={item} onPress={() => onOpen(item)} />
        </LineBoundary>
      ))}
    </View>
  );
}

/** Lets the lines reach out of a page's gutter, so that their text stands on its edge. */
export function useLineMargin(gutter: number) {
  return { marginHorizontal: gutter - useTextEdge() };
}

export function BetweenLines() {
  const { skin, color } = useTheme();
  const marginLeft = useTextEdge();
  if (skin !== "ios") return null;
  return <View style={[styles.line, { marginLeft, backgroundColor: color.separator }]} />;
}

const useTextEdge = () => side(pick(useSpec("thread-row")).root.padding, 3) ?? 0;

const styles = StyleSheet.create({ line: { height: StyleSheet.hairlineWidth } });
