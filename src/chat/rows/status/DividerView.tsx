import { memo } from "react";
import { useT } from "@/i18n/useT";
import { SysLine } from "../../parts/SysLine";
import type { DividerViewProps } from "../rowProps";
import { rowText } from "./rowText";

/** Where the part of a forked session begins that is its own. */
export const DividerView = memo(function DividerView({ row }: DividerViewProps) {
  const translator = useT();
  const sub = rowText({ msg: row.subMsg, text: row.sub ?? "" }, translator);
  return <SysLine>{[rowText(row, translator), sub].filter(Boolean).join(" · ")}</SysLine>;
});
