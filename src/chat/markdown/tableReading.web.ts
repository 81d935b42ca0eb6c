import type { TableReading } from "./tableReadingPort";

export const tableReading: TableReading = {
  table: { role: "table" },
  row: () => ({ role: "row" }),
  cell: { role: "cell" },
  headerCell: { role: "columnheader" },
};
