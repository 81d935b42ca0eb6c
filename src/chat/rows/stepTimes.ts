import type { ToolPayload } from "@/timeline/payloads";
import type { ToolTimes } from "@/timeline/rows/displayRow";
import { parseTime } from "@/timeline/text/parseTime";

/** Thinking that took less isn't worth a line. */
const SHOWN_THINKING_MS = 3000;

/** As on a stopwatch: "1:05", and "75:00" beyond an hour. */
export function fmtTimer(ms: number): string {
  const seconds = Math.max(0, Math.floor(ms / 1000));
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, "0")}`;
}

/** How a tool call ended, or else how long it took. */
export function toolMeta(
  tool: Pick<ToolPayload, "exit_code" | "tool_call_id">,
  times: Readonly<Record<string, ToolTimes>> | undefined,
): string | undefined {
  if (tool.exit_code !== undefined) return `exit ${tool.exit_code}`;
  const { at, endAt } = times?.[tool.tool_call_id] ?? {};
  const began = parseTime(at);
  const ended = parseTime(endAt);
  if (began === undefined || ended === undefined || ended < began) return undefined;
  const ms = ended - began;
  return ms < 60_000 ? `${(Math.round(ms / 100) / 10).toFixed(1)}s` : fmtTimer(ms);
}

export function thoughtSeconds(ms = 0): number {
  return Math.max(1, Math.round(ms / 1000));
}

export function showThought(text: string, ms = 0): boolean {
  return ms >= SHOWN_THINKING_MS && text.trim() !== "";
}
