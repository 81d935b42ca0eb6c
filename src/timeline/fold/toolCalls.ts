import type { SessionEvent } from "@/core/contract/session";
import type { ToolPayload } from "../payloads";
import { mark } from "./marks";

/** What the log tells of one tool call. Others may speak of a call before its first event comes. */
export type ToolCall = {
  /** The first event, at which the call is shown, and later ones that name a file. */
  seqs: number[];
  /** The record merged over all events. */
  tool?: ToolPayload;
  /** When the latest event came. */
  endAt: string;
  /** Calls made inside it, at any depth. */
  childCount: number;
  /** Approvals whose questions it asks: their answers stand in its output. */
  questions?: number[];
  /** A plan or a question is shown in its place. */
  hidden: boolean;
};

export type ToolCalls = Map<string, ToolCall>;

export function toolCall(calls: ToolCalls, id: string): ToolCall {
  let call = calls.get(id);
  if (!call) {
    call = { seqs: [], tool: undefined, endAt: "", childCount: 0, hidden: false };
    calls.set(id, call);
  }
  return call;
}

/** Whether the call began before the event. */
export function beganBefore(call: ToolCall | undefined, seq: number): boolean {
  const first = call?.seqs[0];
  return first !== undefined && first < seq;
}

/** Takes in one event of a call, and marks the events at which it shows. */
export function indexTool(
  calls: ToolCalls,
  event: SessionEvent,
  payload: ToolPayload,
  marks: number[],
): void {
  const call = toolCall(calls, payload.tool_call_id);
  updateTool(call, event, payload, marks);
  if (call.seqs.length > 0) {
    if (payload.path) call.seqs.push(event.seq);
    return;
  }
  // Pushing onto an empty list would reserve room for many more.
  call.seqs = [event.seq];
  if (payload.parent_tool_use_id) countChild(calls, payload.parent_tool_use_id, marks);
}

/** Takes in what an event tells of a call, wherever the call shows. */
export function updateTool(
  call: ToolCall,
  event: SessionEvent,
  payload: ToolPayload,
  marks: number[],
): void {
  call.tool = call.tool ? mergeTool(call.tool, payload) : payload;
  call.endAt = event.created_at;
  if (call.questions) marks.push(...call.questions);
  mark(marks, call.seqs[0]);
}

/** Later events of a call often leave out what it was asked to do. */
function mergeTool(known: ToolPayload, next: ToolPayload): ToolPayload {
  const merged = { ...known, ...next };
  if (known.input !== undefined && (next.input ?? null) === null) merged.input = known.input;
  if (known.path !== undefined && (next.path ?? null) === null) merged.path = known.path;
  return merged;
}

/** Counts one call for each call that it stands in. */
function countChild(calls: ToolCalls, parent: string, marks: number[]): void {
  for (const id of upwards(calls, parent)) {
    const call = toolCall(calls, id);
    call.childCount += 1;
    if (call.seqs[0] !== undefined) marks.push(call.seqs[0]);
  }
}

/** Whether the call is one of a subagent in the background, for which the main agent doesn't wait. */
export function runsAside(calls: ToolCalls, id: string | undefined): boolean {
  return upwards(calls, id).some((each) => calls.get(each)?.tool?.subagent?.background);
}

/** The call and those that it stands in. A chain of parents that loops comes to an end. */
function upwards(calls: ToolCalls, id: string | undefined): readonly string[] {
  const ids = new Set<string>();
  for (let at = id; at && !ids.has(at); at = calls.get(at)?.tool?.parent_tool_use_id) ids.add(at);
  return [...ids];
}

/** Something else is shown in place of the call from now on. */
export function hideTool(calls: ToolCalls, id: string, marks: number[]): void {
  const call = toolCall(calls, id);
  if (call.hidden) return;
  call.hidden = true;
  marks.push(...call.seqs);
}
