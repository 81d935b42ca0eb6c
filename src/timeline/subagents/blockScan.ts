import type { SessionEvent } from "@/core/contract/session";
import type { FoldItem, PlanItem, ToolItem } from "../fold/foldItem";
import type { TimelineBlock } from "../fold/timelineBlock";
import { isSubagentTool } from "../rows/isSubagentTool";
import { parseTime } from "../text/parseTime";

/** A tool item and where it stands among its block's items. */
export type PlacedTool = { item: ToolItem; position: number };

/** A point in the log that may end subagents which never reported an end themselves. */
export type RunMark = {
  seq: number;
  /**
   * "end": a run was interrupted or failed. "turnEnd": a turn ended in order. "run": the first event
   * of a run within its block.
   */
  kind: "end" | "turnEnd" | "run";
  runId?: string;
  at?: number;
};

/** What the subagents need of one block; read once, since blocks never change. */
export type BlockScan = {
  /** The subagents that the session's own agent started here. */
  tops: readonly PlacedTool[];
  /** Tool calls of subagents, by the call that started the subagent. */
  kids: ReadonlyMap<string, readonly PlacedTool[]>;
  plan?: PlanItem;
  marks: readonly RunMark[];
  /** The run in which each subagent of `tops` was started. */
  launchRuns: ReadonlyMap<string, string>;
};

export function scanBlock({ items, events }: TimelineBlock): BlockScan {
  const tops: PlacedTool[] = [];
  const kids = new Map<string, PlacedTool[]>();

  items.forEach((item, position) => {
    if (item.kind !== "tool") return;
    const parent = item.tool.parent_tool_use_id;
    if (parent) {
      const siblings = kids.get(parent);
      if (siblings) siblings.push({ item, position });
      else kids.set(parent, [{ item, position }]);
    } else if (isTopSubagent(item)) {
      tops.push({ item, position });
    }
  });
  return {
    tops,
    kids,
    plan: latestPlanOf(items),
    marks: runMarksOf(events),
    launchRuns: launchRunsOf(tops, events),
  };
}

/** Whether a tool call started a subagent of the session's own agent. */
export function isTopSubagent(item: FoldItem): item is ToolItem {
  return item.kind === "tool" && isSubagentTool(item.tool) && !item.tool.parent_tool_use_id;
}

/** The last plan of the session's own agent that holds anything. */
export function latestPlanOf(items: readonly FoldItem[]): PlanItem | undefined {
  return items.findLast(
    (item): item is PlanItem => item.kind === "plan" && !item.parent && item.items.length > 0,
  );
}

export function runMarksOf(events: readonly SessionEvent[]): RunMark[] {
  const marks: RunMark[] = [];
  const seen = new Set<string>();
  for (const event of events) {
    const status = event.type === "status" ? event.payload?.status : undefined;
    const mark = (kind: RunMark["kind"]) =>
      marks.push({ seq: event.seq, kind, runId: event.run_id, at: parseTime(event.created_at) });
    if (status === "run_interrupted" || status === "run_failed") {
      mark("end");
      continue;
    }
    if (status === "turn_completed" || status === "turn_stopped") mark("turnEnd");
    if (event.run_id && !seen.has(event.run_id)) {
      seen.add(event.run_id);
      mark("run");
    }
  }
  return marks;
}

/** The marks of a block and of all later ones, in order. */
export function* marksFrom(scans: readonly BlockScan[], block: number): Iterable<RunMark> {
  for (let index = block; index < scans.length; index++) yield* scans[index]?.marks ?? [];
}

function launchRunsOf(
  tops: readonly PlacedTool[],
  events: readonly SessionEvent[],
): Map<string, string> {
  const runs = new Map<string, string>();
  if (tops.length === 0) return runs;
  const ids = new Map(tops.map(({ item }) => [item.seq, item.tool.tool_call_id]));
  for (const event of events) {
    const id = ids.get(event.seq);
    if (id && event.run_id) runs.set(id, event.run_id);
  }
  return runs;
}
