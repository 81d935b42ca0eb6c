import { memo } from "react";
import { Platform, StyleSheet, Text, View } from "react-native";
import { browserStyle, type Theme, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { usePanelGutter } from "../panelParts";
import type { DiffRow } from "./diffRows";

/** The changes are a sheet of their own, or a tab of the session panel. */
export type DiffVariant = "sheet" | "panel";

type Props = { row: Exclude<DiffRow, { kind: "file" }>; variant: DiffVariant };

/** One line of a patch. The lines of a file form a block. */
export const DiffLine = memo(function DiffLine({ row, variant }: Props) {
  const theme = useTheme();
  const { t } = useT();
  const { color, fonts } = theme;
  const gutter = usePanelGutter();
  const inPanel = variant === "panel";
  const isText = row.kind === "line";
  const edge = isText ? row.edge : "only";
  const { background, text } = isText
    ? lineColors(theme, row.line, inPanel)
    : { background: undefined, text: color.textTertiary };
  return (
    <View
      style={[
        { backgroundColor: color.inset },
        inPanel
          ? null
          : [styles.framed, { marginHorizontal: gutter, borderColor: color.separator }],
        (edge === "first" || edge === "only") && styles.first,
        (edge === "last" || edge === "only") && styles.last,
        isText && WHOLE?.row,
      ]}
    >
      <Text
        numberOfLines={isText ? 1 : undefined}
        selectable
        style={[
          styles.text,
          inPanel ? [styles.large, { paddingHorizontal: gutter }] : styles.small,
          { color: text, backgroundColor: background },
          isText && [{ fontFamily: fonts.mono }, WHOLE?.text],
        ]}
      >
        {isText ? row.text || " " : t("No text changes to show (binary file or rename).")}
      </Text>
    </View>
  );
});

/**
 * Android wraps a text that can be selected in spite of `numberOfLines`, and shows its first line as if that were
 * all (React Native's issue 48921). In a row that scrolls a text gets all the width that it needs.
 */
const WHOLE = Platform.select({
  android: StyleSheet.create({
    row: { flexDirection: "row", overflow: "scroll" },
    text: { minWidth: "100%" },
  }),
});

type LineKind = Extract<DiffRow, { kind: "line" }>["line"];

function lineColors({ color }: Theme, line: LineKind, inPanel: boolean) {
  if (line === "add") return { background: color.successBg, text: color.successText };
  if (line === "del") return { background: color.dangerBg, text: color.dangerText };
  if (line === "hunk") return { text: color.textTertiary };
  return { text: inPanel ? color.textSecondary : color.textPrimary };
}

const styles = StyleSheet.create({
  framed: {
    borderLeftWidth: StyleSheet.hairlineWidth,
    borderRightWidth: StyleSheet.hairlineWidth,
    overflow: "hidden",
  },
  first: { borderTopLeftRadius: 8, borderTopRightRadius: 8, paddingTop: 8, marginTop: 4 },
  last: {
    borderBottomLeftRadius: 8,
    borderBottomRightRadius: 8,
    paddingBottom: 8,
    marginBottom: 12,
  },
  // A browser would drop the blanks at the start of a line.
  text: { paddingHorizontal: 12, ...browserStyle({ whiteSpace: "pre" }) },
  small: { fontSize: 11.5, lineHeight: 19 },
  large: { fontSize: 12, lineHeight: 20 },
});
