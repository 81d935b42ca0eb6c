import { memo } from "react";
import type { ThinkingViewProps } from "../rowProps";
import { ThoughtFor } from "./ThoughtFor";

/** What the agent thought, with what directly followed it. */
export const ThinkingView = memo(function ThinkingView({ row }: ThinkingViewProps) {
  const { text, durationMs } = row.segment ?? row;
  return <ThoughtFor text={text} ms={durationMs} />;
});
