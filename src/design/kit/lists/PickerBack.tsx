/*
 * Draws a back button with the step's title beside its arrow and, if there is one, a note beneath.
 * The button spans arrow and title, so a press on either calls `onPress`; the note lies outside
 * it.
 */
import { StyleSheet, Text, View } from "react-native";
import { useT } from "@/i18n/useT";
import { BackArrow } from "../../icons/glyphs";
import { pick, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";
import { Pressable } from "../buttons/Pressable";
import { rippleOf } from "../buttons/rippleOf";
import { BADGE_TILES } from "./IconBadge";

export type PickerBackProps = { title: string; note?: string; onPress: () => void };

/**
 * Shared by the row's padding and the note's indent; the two must stay equal or the note leaves
 * the title's edge.
 */
const ROW_START = 8;

/**
 * The header of a second step in a `PickerCard`. Its arrow and texts line up with the rows below.
 */
export function PickerBack({ title, note, onPress }: PickerBackProps) {
  const theme = useTheme();
  const { t } = useT();
  const { textHeading, textTertiary } = theme.color;
  const { row, ...parts } = pick(useSpec("picker"), "project").parts;
  const gap = typeof row?.gap === "number" ? row.gap : 11;
  // As wide as the badge of a picker row, so that the arrow can stand centred over the badges. The
  // note's indent adds up the same parts: 8 + 30 + 11 = 49 with the default gap, where the title
  // starts too.
  const column = BADGE_TILES.projectMenu.size;
  return (
    <>
      <Pressable
        role="button"
        aria-label={t("Back")}
        onPress={onPress}
        ripple={rippleOf(theme, undefined, "strong")}
        style={[styles.row, { gap, minHeight: theme.metrics.hit }]}
      >
        <View style={[styles.arrow, { width: column }]}>
          <BackArrow size={22} color={textHeading} />
        </View>
        <Text style={[{ color: textHeading }, textStyle(parts.title?.text, theme), styles.title]}>
          {title}
        </Text>
      </Pressable>
      {note ? (
        <Text
          style={[
            styles.note,
            { color: textTertiary, paddingLeft: ROW_START + column + gap },
            textStyle(parts.sub?.text, theme),
          ]}
        >
          {note}
        </Text>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", paddingLeft: ROW_START, borderRadius: 8 },
  arrow: { alignItems: "center" },
  title: { flexShrink: 1, fontWeight: "500" },
  note: { paddingBottom: 8, fontSize: 12.5 },
});
