/*
 * Draws one step of an upload as a badge on a vertical track, with a label, an optional text at
 * the end and an optional bar beneath. The state picks the look of badge, label and bar, and is
 * worked out elsewhere. The track stretches with the row, so the line reaches towards the next
 * badge however tall the content is.
 */
import { StyleSheet, Text, View } from "react-native";
import { BADGE_TILES, Icon, ProgressBar, Spinner, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import type { StepState } from "./uploadPhase";

type Props = {
  /** From 1. */
  number: number;
  label: string;
  state: StepState;
  /** What stands at the end. */
  text?: string;
  /** From 0 to 1, for the step that is measured. */
  share?: number;
  /**
   * The last step has no line, as there is nothing below to join.
   */
  isLast: boolean;
};

/**
 * Also the least height of the row of texts, which centres a one-line label on its badge. The
 * radius is half of it, 12, making a circle.
 */
const BADGE = 24;

/** One step of an upload, joined to the next one by a line. */
export function StepRow({ number, label, state, text, share, isLast }: Props) {
  const { color, type } = useTheme();
  const { t } = useT();
  // Only failed and waiting steps have a colour of their own; for the others undefined leaves that
  // of the text style in place.
  const labelColor =
    state === "fail" ? color.dangerText : state === "wait" ? color.textTertiary : undefined;
  // The bar depends on share being undefined, not on its being falsy, so a step at 0 already shows
  // an empty bar. An empty text, by contrast, is left out.
  return (
    <View style={styles.row}>
      <View style={styles.track}>
        <StepBadge state={state} number={number} />
        {isLast ? null : <View style={[styles.line, { backgroundColor: color.borderStrong }]} />}
      </View>
      <View style={styles.content}>
        <View style={styles.texts}>
          <Text
            numberOfLines={1}
            style={[type.body, styles.label, labelColor !== undefined && { color: labelColor }]}
          >
            {label}
          </Text>
          {text ? <Text style={[type.rowValue, styles.text]}>{text}</Text> : null}
        </View>
        {share === undefined ? null : (
          <View style={styles.bar}>
            <ProgressBar
              label={t("Upload")}
              value={share}
              tone={state === "fail" ? "danger" : undefined}
            />
          </View>
        )}
      </View>
    </View>
  );
}

/**
 * The number is seen only while the step waits; after that a spinner, a check or a cross takes its
 * place in the same square, so the row doesn't shift.
 */
function StepBadge({ state, number }: { state: StepState; number: number }) {
  const { color } = useTheme();
  if (state === "run") {
    return (
      <View style={styles.badge}>
        <Spinner size={20} />
      </View>
    );
  }
  if (state === "wait") {
    return (
      <View style={[styles.badge, styles.ring, { borderColor: color.borderStrong }]}>
        <Text style={[styles.number, { color: color.textTertiary }]}>{number}</Text>
      </View>
    );
  }
  // Running and waiting have returned above, so whatever isn't "done" is drawn as a failure. A new
  // state would need its own branch before this one.
  const done = state === "done";
  return (
    <View style={[styles.badge, { backgroundColor: done ? color.successBg : color.dangerBg }]}>
      <Icon
        name={done ? "check" : "close"}
        size={14}
        color={done ? color.successText : color.dangerText}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", gap: 12 },
  // Under the tile of the project's card, so that all texts begin alike.
  track: { width: BADGE_TILES.newProject.size, alignItems: "center" },
  // Ends short of the badges that it joins.
  line: { flex: 1, width: 1, marginVertical: 4, minHeight: 16 },
  badge: {
    width: BADGE,
    height: BADGE,
    borderRadius: BADGE / 2,
    alignItems: "center",
    justifyContent: "center",
  },
  ring: { borderWidth: 1 },
  number: { fontSize: 12, fontVariant: ["tabular-nums"] },
  content: { flex: 1, minWidth: 0 },
  texts: { flexDirection: "row", alignItems: "center", minHeight: BADGE, gap: 12 },
  label: { flex: 1, minWidth: 0 },
  text: { flexShrink: 0, fontVariant: ["tabular-nums"] },
  bar: { flexDirection: "row", paddingTop: 6, paddingBottom: 10 },
});
