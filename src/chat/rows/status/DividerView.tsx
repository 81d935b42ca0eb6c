import { memo } from "react";
import { useT } from "@/i18n/useT";
import { SysLine } from "../../parts/SysLine";
import type { DividerViewProps } from "../rowProps";
import { rowText } from "./rowText";

/** Marks where a forked session's own history begins. */
export const DividerView = memo(function DividerView({ row }: DividerViewProps) {
  const translator = useT();
  const sub = rowText({ msg: row.subMsg, text: row.sub ?? "" }, translator);
  return <SysLine>{[rowText(row, translator), sub].filter(Boolean).join(" · ")}</SysLine>;
});
