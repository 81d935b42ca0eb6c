import { ScrollView, StyleSheet, Text, View } from "react-native";
import { columnWidths } from "./columnWidths";
import { drawEach } from "./drawEach";
import { drawInline } from "./drawInline";
import { type Drawing, sizeOf } from "./drawing";
import type { TableCell, TableNode } from "./nodes";

const SIDES = 10;

/** As wide as its columns; what the screen can't hold scrolls sideways. */
export function MarkdownTable({ table, drawing }: { table: TableNode; drawing: Drawing }) {
  const { color } = drawing.theme;
  const { rows, header } = table;
  const cells = cellDrawing(drawing);
  const widths = columnWidths(header, rows, {
    fontSize: sizeOf(cells.base),
    codeSize: sizeOf(cells.codeInline),
    codePad: drawing.codePad * 2,
  });
  const line = { borderColor: color.separator };
  const row = (texts: readonly TableCell[], last: boolean, head: boolean) => (
    <View
      style={[styles.row, line, last && styles.last, head && { backgroundColor: color.fillSubtle }]}
    >
      {drawEach(texts, ({ tokens }, column) => (
        <View
          style={[
            styles.cell,
            line,
            { width: (widths[column] ?? 0) + 2 * SIDES },
            column === texts.length - 1 && styles.lastCell,
          ]}
        >
          <Text
            style={[
              cells.base,
              { textAlign: table.align[column] ?? "auto" },
              head && { fontWeight: "600", color: color.textHeading },
            ]}
          >
            {drawInline(tokens, cells)}
          </Text>
        </View>
      ))}
    </View>
  );
  return (
    <ScrollView horizontal showsHorizontalScrollIndicator={false}>
      <View style={[styles.table, line]}>
        {row(header, rows.length === 0, true)}
        {drawEach(rows, (texts, index) => row(texts, index === rows.length - 1, false))}
      </View>
    </ScrollView>
  );
}

/** Cells are set a little smaller, and their code no larger than their text. */
function cellDrawing(drawing: Drawing): Drawing {
  const fontSize = sizeOf(drawing.base) * 0.875;
  const codeSize = Math.min(drawing.code.fontSize ?? fontSize, fontSize);
  return {
    ...drawing,
    base: { ...drawing.base, fontSize, lineHeight: Math.round(fontSize * 1.45) },
    codeInline: { ...drawing.codeInline, fontSize: codeSize },
  };
}

const styles = StyleSheet.create({
  table: {
    alignSelf: "flex-start",
    overflow: "hidden",
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: 8,
  },
  row: { flexDirection: "row", borderBottomWidth: StyleSheet.hairlineWidth },
  last: { borderBottomWidth: 0 },
  cell: {
    paddingVertical: 6,
    paddingHorizontal: SIDES,
    borderRightWidth: StyleSheet.hairlineWidth,
  },
  lastCell: { borderRightWidth: 0 },
});
