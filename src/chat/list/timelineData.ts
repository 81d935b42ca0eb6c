import type { DisplayRow, MediaRow } from "@/timeline/rows/displayRow";
import { showThought } from "../rows/stepTimes";
import type { StreamItem, TailItem, TimelineItem } from "../rows/timelineItem";

/** Rows that render nothing: another row covers them, or they only mark a place. */
export function isHiddenRow(row: DisplayRow): boolean {
  switch (row.kind) {
    case "turnGap":
      return true;
    case "thinking": {
      const { text, durationMs } = row.segment ?? row;
      return row.merged === true || !showThought(text, durationMs);
    }
    case "subagent":
      return row.grouped === true;
    case "media":
      return !mediaRowVisible(row);
    case "planGate":
      // Of several held messages that were let through, the latest tells so for all.
      return row.state === "cleared" && !row.done;
    case "answerChunk":
      return row.markdown === "";
    default:
      return false;
  }
}

export function mediaRowVisible({ images, files = [], caption }: MediaRow): boolean {
  return images.length > 0 || files.length > 0 || Boolean(caption);
}

/** The list's data, newest first. */
export function timelineData(
  rows: readonly DisplayRow[],
  stream: readonly StreamItem[],
  tail: readonly TailItem[] = [],
): readonly TimelineItem[] {
  const data: TimelineItem[] = [];
  for (let at = tail.length - 1; at >= 0; at--) data.push(tail[at] as TailItem);
  for (let at = stream.length - 1; at >= 0; at--) data.push(stream[at] as StreamItem);
  for (let at = rows.length - 1; at >= 0; at--) {
    const row = rows[at] as DisplayRow;
    if (!isHiddenRow(row)) data.push(row);
  }
  return data;
}
