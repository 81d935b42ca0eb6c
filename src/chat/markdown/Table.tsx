import { memo } from "react";
import { ScrollView, StyleSheet, Text, View } from "react-native";
import { LARGE_LETTERS, useLettersWidth } from "@/design";
import { columnWidths, TABLE_COL_MAX } from "./columnWidths";
import { drawEach, drawInline } from "./drawInline";
import { type Drawing, sizeOf } from "./drawing";
import type { ColumnAlign, TableCell, TableNode } from "./nodes";
import { tableReading } from "./tableReading";

const SIDES = 10;
/** In large letters, too, a line fits on a phone's screen. */
const LONGEST_LINE = TABLE_COL_MAX * LARGE_LETTERS;

/** As wide as its columns; what the screen can't hold scrolls sideways. */
export function Table({ table, drawing }: { table: TableNode; drawing: Drawing }) {
  const { header, rows, align } = table;
  const { base, codeInline } = cellDrawing(drawing);
  const scale = useLettersWidth(1);
  const widths = columnWidths(header, rows, {
    fontSize: sizeOf(base),
    codeSize: sizeOf(codeInline),
    codePad: drawing.codePad * 2,
  }).map((width) => Math.min(width * scale, LONGEST_LINE));
  const all = { header, widths, align, drawing };
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
    >
      <View
        {...tableReading.table}
        style={[styles.table, { borderColor: drawing.theme.color.separator }]}
      >
        <Row cells={header} last={rows.length === 0} {...all} />
        {drawEach(rows, (cells, index) => (
          <Row cells={cells} last={index === rows.length - 1} {...all} />
        ))}
      </View>
    </ScrollView>
  );
}

type RowProps = {
  cells: readonly TableCell[];
  header: readonly TableCell[];
  widths: readonly number[];
  align: readonly ColumnAlign[];
  last: boolean;
  drawing: Drawing;
};

const Row = memo(function Row(props: RowProps) {
  const { cells, header, widths, align, last, drawing } = props;
  const head = cells === header;
  const { color } = drawing.theme;
  const inCell = cellDrawing(drawing);
  const line = { borderColor: color.separator };
  return (
    <View
      {...tableReading.row(cells, header)}
      style={[styles.row, line, last && styles.last, head && { backgroundColor: color.fillSubtle }]}
    >
      {drawEach(cells, ({ tokens }, column) => (
        <View
          {...(head ? tableReading.headerCell : tableReading.cell)}
          style={[
            styles.cell,
            line,
            { width: (widths[column] ?? 0) + 2 * SIDES },
            column === cells.length - 1 && styles.lastCell,
          ]}
        >
          <Text
            style={[
              inCell.base,
              { textAlign: align[column] ?? "auto" },
              head && { fontWeight: "600", color: color.textHeading },
            ]}
          >
            {drawInline(tokens, inCell)}
          </Text>
        </View>
      ))}
    </View>
  );
}, sameRow);

/** While a table grows, its header, widths and alignments are new arrays with mostly the same values. */
function sameRow(before: RowProps, { cells, widths, align, last, drawing }: RowProps): boolean {
  return (
    cells === before.cells &&
    last === before.last &&
    drawing === before.drawing &&
    widths.every((width, column) => width === before.widths[column]) &&
    align.every((one, column) => one === before.align[column])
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
