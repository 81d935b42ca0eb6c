import { StyleSheet, View } from "react-native";
import { RowStatus } from "@/common/views/RowStatus";
import type { SessionItem } from "@/data/feed/sessionItems";
import { rollup } from "@/data/feed/sessionItems";
import { pick, useSpec } from "@/design";

/** What the rows keep for their time, with the gap before it. */
const TIME = 34 + 12;

type FoldedStatusProps = {
  items: readonly SessionItem[];
  /** Between the mark and the row's end; by default what puts it into the column of the rows' marks. */
  end?: number;
};

/** The mark of sessions that are folded away, at the end of whatever folds them. */
export function FoldedStatus({ items, end = TIME }: FoldedStatusProps) {
  const slot = pick(useSpec("thread-row")).parts.status;
  return (
    <View style={[styles.end, { marginRight: end }]}>
      <View style={[styles.slot, { minWidth: slot?.w }]}>
        <RowStatus state={rollup(items.map((item) => item.state))} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  end: { marginLeft: "auto" },
  slot: { alignItems: "center" },
});
