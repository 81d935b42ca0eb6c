/*
 * Turns the tool call that started a subagent, together with the calls nested below it, into the
 * view of that subagent. What the call's own subagent record reports comes before what can be
 * worked out from its input, its phase or its children. Steps come from the direct children alone,
 * while edited files are gathered from the whole tree. Marks in the log are not looked at here, so
 * a subagent that never reported an end may still read as running until `settleSubagentView` is
 * applied to its view.
 */
import { contained, IGNORE_THROWN, type OnThrown } from "@/core/contained";
import { textOf } from "@/core/contract/outsideData";
import type { ZhEnMsg } from "@/core/pair";
import type { FoldItem, ToolItem } from "../fold/foldItem";
import { stepLabelMsg } from "../labels/stepLabel";
import { inputFields } from "../labels/toolInput";
import { EDIT_TOOL_NAMES, nativeToolName } from "../labels/toolName";
import type { ToolPayload } from "../payloads";
import { isSubagentTool } from "../rows/isSubagentTool";
import { parseTime } from "../text/parseTime";
import { isTopSubagent } from "./blockScan";
import type {
  SubagentFile,
  SubagentStatus,
  SubagentStep,
  SubagentStepKind,
  SubagentView,
} from "./subagentsResult";

/**
 * Stands in when nothing describes the task; `taskMsg` then carries both languages beside the
 * plain `task` text.
 */
export const SUBTASK_MSG: ZhEnMsg = { zh: "子任务", en: "Subtask" };

/** A tool call with the calls that its subagent made. */
export type NestedTool = { item: ToolItem; children: readonly NestedTool[] };

/**
 * The key type admits undefined so that a missing state can be looked up directly; it finds
 * nothing, and the phase decides.
 */
const STATUS_OF_STATE: ReadonlyMap<string | undefined, SubagentStatus> = new Map([
  ["running", "run"],
  ["completed", "done"],
  ["failed", "failed"],
  ["stopped", "stopped"],
  ["queued", "queued"],
  ["waiting", "wait"],
]);

/**
 * A known state wins over the phase: with state "running" and phase "finished" the result is
 * "run", because the call may return before its subagent is through.
 */
export function subagentStatus(tool: ToolPayload): SubagentStatus {
  const status = STATUS_OF_STATE.get(tool.subagent?.state);
  if (status) return status;
  if (tool.phase === "failed") return "failed";
  return tool.phase === "finished" ? "done" : "run";
}

/**
 * "queued" and "wait" count as unfinished, so such a subagent can still be settled by a mark.
 */
export function subagentFinished(status: SubagentStatus): boolean {
  return status === "done" || status === "stopped" || status === "failed";
}

/** A subagent as its own events tell it; `position` stands in when they give it no order. */
export function subagentView(
  { item, children }: NestedTool,
  position: number,
  onThrown: OnThrown = IGNORE_THROWN,
): SubagentView {
  const { tool } = item;
  const record = tool.subagent ?? {};
  const input = inputFields(tool);
  // `||` lets an empty string fall through to the next source, and at last to undefined, which
  // brings in `SUBTASK_MSG`.
  const description =
    record.description || textOf(input.description) || record.agent_type || undefined;
  const task = description ?? SUBTASK_MSG.zh;
  const status = subagentStatus(tool);
  // A reported order of 0 or less gives way to `position`. Reported files replace the edited ones;
  // the two lists are not merged.
  return {
    id: tool.tool_call_id,
    seq: item.seq,
    order: typeof record.order === "number" && record.order > 0 ? record.order : position,
    task,
    ...(!description && { taskMsg: SUBTASK_MSG }),
    brief: record.brief || textOf(input.prompt) || task,
    model: record.model ?? "",
    ...(record.effort && { effort: record.effort }),
    status,
    background: Boolean(record.background),
    steps: stepsOf(children, onThrown),
    files: reportedFiles(tool) ?? editedFiles(children, onThrown),
    ...(record.summary && { result: record.summary }),
    startedAt: parseTime(record.started_at) ?? parseTime(item.at),
    ...(subagentFinished(status) && { endedAt: endOf(item) }),
  };
}

/** The subagents of a plain list of items, each as its own call tells it. */
export function collectSubagentViews(items: readonly FoldItem[]): SubagentView[] {
  // Filtering before mapping makes positions count subagents only: a message followed by two
  // subagents gives 1 and 2.
  return items
    .filter(isTopSubagent)
    .map((item, index) => subagentView({ item, children: [] }, index + 1));
}

/** What is left to show when the events can't be read. */
export function minimalView({ tool }: ToolItem, position: number): SubagentView {
  // There is no `seq` here, so `subagentEndMark` finds no end for this view.
  return {
    id: tool.tool_call_id,
    order: position,
    task: SUBTASK_MSG.zh,
    taskMsg: SUBTASK_MSG,
    brief: "",
    model: "",
    status: subagentStatus(tool),
    background: false,
    steps: [],
    files: [],
  };
}

/**
 * Takes the reported end, then the end of the call, then start plus duration: a start at 10:00:00
 * with 5000 ms gives 10:00:05. Without a start or a duration the end stays unknown.
 */
function endOf({ tool, at, endAt }: ToolItem): number | undefined {
  const reported = parseTime(tool.subagent?.ended_at) ?? parseTime(endAt);
  if (reported !== undefined) return reported;
  const start = parseTime(at);
  const duration = tool.subagent?.duration_ms;
  return start === undefined || duration === undefined ? undefined : start + duration;
}

/** The calls that a subagent made itself; those of subagents below it are not its steps. */
export function stepsOf(
  children: readonly NestedTool[],
  onThrown: OnThrown = IGNORE_THROWN,
): SubagentStep[] {
  // Each step is contained by itself, so one that throws is left out and the others remain.
  return children.flatMap(
    (child) => contained("a step of a subagent", onThrown, () => stepOf(child)) ?? [],
  );
}

function stepOf({ item }: NestedTool): SubagentStep {
  const { tool } = item;
  const status = stepStatus(tool);
  const textMsg = stepLabelMsg(tool);
  return {
    key: item.key,
    kind: subagentStepKind(tool),
    text: textMsg.zh,
    textMsg,
    status,
    startedAt: parseTime(item.at),
    ...(status !== "run" && { endedAt: parseTime(item.endAt) }),
    ...(tool.mentions?.length && { mentions: tool.mentions }),
  };
}

/**
 * A subagent's call is judged by the subagent's status, not by its phase alone, so a step stays
 * "run" while the subagent is queued or waiting.
 */
function stepStatus(tool: ToolPayload): SubagentStep["status"] {
  if (isSubagentTool(tool)) {
    const status = subagentStatus(tool);
    if (!subagentFinished(status)) return "run";
    if (status === "failed") return "failed";
  } else if (tool.phase === "started" || tool.phase === "output") {
    return "run";
  }
  // Finished subagents get here too: a stopped one reads "done" unless its call failed.
  return tool.phase === "failed" ? "failed" : "done";
}

/**
 * The order of the tests matters: a failed subagent stays "agent", while a failed edit becomes
 * "warn" instead of "edit".
 */
export function subagentStepKind(tool: ToolPayload): SubagentStepKind {
  if (isSubagentTool(tool)) return "agent";
  if (tool.phase === "failed") return "warn";
  const reported = tool.tool ?? "";
  const name = nativeToolName(reported);
  if (EDIT_TOOL_NAMES.has(name)) return "edit";
  switch (name) {
    case "Read":
    case "NotebookRead":
      return "read";
    case "Bash":
      return "run";
    case "Grep":
    case "Glob":
    case "WebSearch":
      return "search";
    case "WebFetch":
      return "web";
    default:
      return /shot/i.test(reported) ? "shot" : "other";
  }
}

function reportedFiles(tool: ToolPayload): SubagentFile[] | undefined {
  const files = (tool.subagent?.files ?? []).flatMap(({ path, added, removed }) =>
    typeof path === "string"
      ? [
          {
            path,
            ...(typeof added === "number" && { add: added }),
            ...(typeof removed === "number" && { del: removed }),
          },
        ]
      : [],
  );
  // An empty list must become undefined, or `??` in `subagentView` would keep it and never turn to
  // the edited files.
  return files.length > 0 ? files : undefined;
}

/** The files that the subagent's edits, at any depth, went to. */
function editedFiles(children: readonly NestedTool[], onThrown: OnThrown): SubagentFile[] {
  // The set lists a path once, at the place of its first edit.
  const paths = new Set<string>();
  const collect = (nested: readonly NestedTool[]) => {
    for (const { item, children: inner } of nested) {
      const path = contained("a step of a subagent", onThrown, () => editedFile(item.tool));
      if (path) paths.add(path);
      collect(inner);
    }
  };
  collect(children);
  return [...paths].map((path) => ({ path }));
}

function editedFile(tool: ToolPayload): string | undefined {
  const isEdit = EDIT_TOOL_NAMES.has(nativeToolName(tool.tool ?? ""));
  // A failed edit adds no file, but one still running already does.
  if (!isEdit || tool.file_count || tool.phase === "failed") return undefined;
  return tool.path || textOf(inputFields(tool).file_path);
}
