import type { SessionEvent } from "@/core/contract/session";
import { approvalParent, approvalVoider } from "@/core/stores/approvalRules";
import { parseTime } from "../text/parseTime";
import type { ApprovalRequest, StatusPayload } from "./eventPayloads";
import { mark } from "./marks";
import type { TimelineIndex } from "./timelineIndex";
import { hideTool, runsAside, toolCall } from "./toolCalls";

export function indexApproval(
  index: TimelineIndex,
  seq: number,
  payload: ApprovalRequest,
  marks: number[],
): void {
  const id = payload.approval_id;
  if (!id) return;
  const first = index.approvalFirst.get(id) ?? seq;
  if (first === seq) {
    index.approvalFirst.set(id, seq);
    const parent = approvalParent(payload);
    if (!index.resolved.has(id)) index.openApprovals.set(id, parent);
    if (runsAside(index.tools, parent)) index.askedAside.add(id);
  }
  if (payload.kind !== "question" || !payload.tool_call_id) return;
  const call = toolCall(index.tools, payload.tool_call_id);
  if (!call.questions?.includes(first)) call.questions = [...(call.questions ?? []), first];
  hideTool(index.tools, payload.tool_call_id, marks);
}

/** Takes in an answer, or the end of a turn, which ends requests that nobody has answered. */
export function endApprovals(
  index: TimelineIndex,
  event: SessionEvent,
  payload: StatusPayload,
  marks: number[],
): void {
  if (payload.status === "approval_resolved") resolveApproval(index, event, payload, marks);
  else voidApprovals(index, event, payload, marks);
}

function voidApprovals(
  index: TimelineIndex,
  event: SessionEvent,
  payload: StatusPayload,
  marks: number[],
): void {
  const voids = approvalVoider(payload);
  if (!voids) return;
  for (const [id, parent] of index.openApprovals) {
    if (!voids(parent)) continue;
    index.voided.add(id);
    settleApproval(index, id, event, marks);
  }
}

function settleApproval(
  index: TimelineIndex,
  id: string,
  event: SessionEvent,
  marks: number[],
): void {
  index.openApprovals.delete(id);
  index.resolved.add(id);
  const at = parseTime(event.created_at);
  if (at !== undefined) index.resolvedInfo.set(id, { seq: event.seq, at });
  mark(marks, index.approvalFirst.get(id));
}

function resolveApproval(
  index: TimelineIndex,
  event: SessionEvent,
  payload: StatusPayload,
  marks: number[],
): void {
  const { approval_id: id, approval_scope: scope, answered_by: answeredBy } = payload;
  if (!id) return;
  index.voided.delete(id);
  const decision = resolvedDecision(payload);
  if (decision) index.decisions.set(id, decision);
  if (scope) index.scopes.set(id, scope);
  if (answeredBy) index.answeredBy.set(id, answeredBy);
  if (scope === "session" && decision === "allow") {
    index.firstSessionResolvedSeq = Math.min(index.firstSessionResolvedSeq, event.seq);
  }
  settleApproval(index, id, event, marks);
}

/** How an approval was decided; older events name only how far the allowance reaches. */
export function resolvedDecision(payload: StatusPayload): string | undefined {
  return payload.decision || (payload.approval_scope ? "allow" : undefined);
}
