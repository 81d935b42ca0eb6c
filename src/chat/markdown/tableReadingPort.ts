import type { ViewProps } from "react-native";
import type { TableCell } from "./nodes";

/** What the views of a table tell a screen reader. */
export type TableReading = {
  table?: ViewProps;
  /** The header is a row too. */
  row(cells: readonly TableCell[], header: readonly TableCell[]): ViewProps;
  cell?: ViewProps;
  headerCell?: ViewProps;
};
