import type { SessionEvent } from "@/core/contract/session";
import { approvalParent, approvalVoider } from "@/core/stores/approvalRules";
import { TURN_END } from "@/core/stores/turnEnd";
import { CREDENTIALS_UNAVAILABLE_CODE, ENV_UNRESPONSIVE_CODE } from "../notices/envWait";
import { indexPlanGate } from "../notices/planGate";
import type { StepPayload, ToolPayload } from "../payloads";
import { hiddenAutoResume } from "../text/messageIds";
import type { ApprovalPayload, PlanPayload, StatusPayload } from "./eventPayloads";
import type { TimelineIndex } from "./timelineIndex";
import { hideTool, indexTool, toolCall } from "./toolCalls";
import { RUNNER_UPGRADING } from "./turnEndTexts";

/**
 * Feeds new events to the index. Returns the events, older ones or of this very batch, whose items
 * may come out differently now; with repeats and in no order.
 */
export function indexEvents(index: TimelineIndex, events: readonly SessionEvent[]): number[] {
  const marks: number[] = [];
  for (const event of events) {
    followUpgrade(index, event, marks);
    followQuota(index, event, marks);
    followEnvWait(index, event, marks);
    if (event.type === "message" || event.type === "status") {
      for (const seq of indexPlanGate(index.planGate, event)) marks.push(seq);
    }
    if (event.payload) indexPayload(index, event, marks);
  }
  return marks;
}

function indexPayload(index: TimelineIndex, event: SessionEvent, marks: number[]): void {
  const { payload } = event;
  switch (event.type) {
    case "tool":
      if (!payload.tool_call_id) break;
      indexTool(index.tools, event, payload as ToolPayload, marks);
      if (payload.step_id) followStep(index, event.seq, payload as ToolPayload);
      break;
    case "step":
      indexStep(index, payload as StepPayload, marks);
      break;
    case "plan":
      indexPlan(index, event.seq, payload as PlanPayload, marks);
      break;
    case "approval":
      indexApproval(index, event.seq, payload as ApprovalPayload, marks);
      break;
    case "status":
      indexStatus(index, event, payload as StatusPayload, marks);
      break;
    case "message":
    case "thinking":
      if (typeof payload.parent_tool_use_id === "string") {
        mark(marks, index.tools.get(payload.parent_tool_use_id)?.seqs[0]);
      }
  }
}

function mark(marks: number[], seq: number | undefined): void {
  if (seq !== undefined) marks.push(seq);
}

function markAll(marks: number[], seqs: readonly number[] | undefined): void {
  if (seqs) for (const seq of seqs) marks.push(seq);
}

/** Only the latest such error of an unbroken run of errors holds, until anything else happens. */
function followUpgrade(index: TimelineIndex, event: SessionEvent, marks: number[]): void {
  if (event.type !== "error") {
    if (index.upgradingSeq !== undefined) {
      marks.push(index.upgradingSeq);
      index.upgradingSeq = undefined;
    }
  } else if (event.payload?.code === RUNNER_UPGRADING) {
    mark(marks, index.upgradingSeq);
    index.upgradingSeq = event.seq;
  }
}

/** A used-up quota isn't an error to show when the service switched the model by itself. */
function followQuota(index: TimelineIndex, event: SessionEvent, marks: number[]): void {
  const { type, payload } = event;
  if (!payload) return;
  if (type === "error") {
    if (payload.code === "quota_exhausted") index.quotaErrSeq = event.seq;
  } else if (index.quotaErrSeq === undefined) {
    return;
  } else if (type === "message") {
    if (payload.role === "user" && !hiddenAutoResume(payload)) index.quotaErrSeq = undefined;
  } else if (
    type === "status" &&
    payload.status === "model_switched" &&
    switchReason(payload) === "auto_fallback"
  ) {
    index.quotaMerged.add(index.quotaErrSeq);
    marks.push(index.quotaErrSeq);
    index.quotaErrSeq = undefined;
  }
}

function followEnvWait(index: TimelineIndex, event: SessionEvent, marks: number[]): void {
  if (index.envWaitOpen !== undefined && closesEnvWait(event)) {
    index.envWaitClosed.add(index.envWaitOpen);
    marks.push(index.envWaitOpen);
    index.envWaitOpen = undefined;
  }
  if (event.type !== "status") return;
  const payload = event.payload as StatusPayload | undefined;
  if (payload?.status === "environment_waiting" && payload.environment_wait?.state === "waiting") {
    index.envWaitOpen = event.seq;
  }
}

/** Whether the event ends a wait for the computer that runs the agent; a new wait does, too. */
export function closesEnvWait(event: SessionEvent): boolean {
  const { type, payload } = event;
  if (!payload) return false;
  if (type === "error") {
    return payload.code === ENV_UNRESPONSIVE_CODE || payload.code === CREDENTIALS_UNAVAILABLE_CODE;
  }
  if (type !== "status") return false;
  const status = payload.status as string;
  return status === "environment_waiting" || status === "turn_started" || TURN_END.has(status);
}

/** The step that a call's first event names is shown with the call. */
function followStep(index: TimelineIndex, seq: number, tool: ToolPayload): void {
  const { step_id: stepId, tool_call_id: id } = tool;
  if (!stepId || index.tools.get(id)?.seqs[0] !== seq) return;
  const seqs = index.stepTools.get(stepId);
  if (seqs) seqs.push(seq);
  else index.stepTools.set(stepId, [seq]);
}

function indexStep(index: TimelineIndex, payload: StepPayload, marks: number[]): void {
  if (!payload.step_id) return;
  index.steps.set(payload.step_id, payload);
  markAll(marks, index.stepTools.get(payload.step_id));
}

function indexPlan(index: TimelineIndex, seq: number, payload: PlanPayload, marks: number[]): void {
  const id = payload.plan_id;
  if (!id) return;
  index.planLatest.set(id, payload);
  if (payload.source_tool_call_id) hideTool(index.tools, payload.source_tool_call_id, marks);

  // Within a turn a plan stays where it first appeared; the next turn shows it anew.
  const first = index.planFirstInTurn.get(id);
  const anchor = first?.turnSeq === index.planTurnSeq ? first.seq : seq;
  if (anchor === seq) index.planFirstInTurn.set(id, { turnSeq: index.planTurnSeq, seq });
  mark(marks, index.planAnchor.get(id));
  index.planAnchor.set(id, anchor);
}

function indexApproval(
  index: TimelineIndex,
  seq: number,
  payload: ApprovalPayload,
  marks: number[],
): void {
  const id = payload.approval_id;
  if (!id) return;
  const first = index.approvalFirst.get(id) ?? seq;
  if (first === seq) {
    index.approvalFirst.set(id, seq);
    if (!index.resolved.has(id)) index.openApprovals.set(id, approvalParent(payload));
  }
  if (payload.kind !== "question" || !payload.tool_call_id) return;
  const call = toolCall(index.tools, payload.tool_call_id);
  if (!call.questions?.includes(first)) call.questions = [...(call.questions ?? []), first];
  hideTool(index.tools, payload.tool_call_id, marks);
}

function indexStatus(
  index: TimelineIndex,
  event: SessionEvent,
  payload: StatusPayload,
  marks: number[],
): void {
  const { seq } = event;
  const voids = approvalVoider(payload);
  if (voids) {
    for (const [id, parent] of index.openApprovals) {
      if (!voids(parent)) continue;
      index.voided.add(id);
      settleApproval(index, id, event, marks);
    }
  }
  switch (payload.status) {
    case "turn_started":
      index.planTurnSeq = seq;
      break;
    case "messages_superseded":
      index.superseded = true;
      break;
    case "approval_resolved":
      resolveApproval(index, event, payload, marks);
      break;
    case "session_regrouped": {
      const undone = payload.regroup?.undo_of_seq;
      if (undone === undefined || index.regroupUndone.has(undone)) break;
      index.regroupUndone.add(undone);
      marks.push(undone);
      break;
    }
    case "timer_event":
      if (payload.timer_event) {
        replaceLatest(index.timerLatest, payload.timer_event.task_id, seq, marks);
      }
      break;
    case "egress_guard":
      if (payload.egress_guard?.notice_id) {
        replaceLatest(index.egressLatest, payload.egress_guard.notice_id, seq, marks);
      }
      break;
    case "schedule_draft":
    case "schedule_updated":
    case "schedule_deleted":
      indexSchedule(index, seq, payload, marks);
  }
}

function replaceLatest(
  latest: Map<string, number>,
  id: string,
  seq: number,
  marks: number[],
): void {
  mark(marks, latest.get(id));
  latest.set(id, seq);
}

function settleApproval(
  index: TimelineIndex,
  id: string,
  event: SessionEvent,
  marks: number[],
): void {
  index.openApprovals.delete(id);
  index.resolved.add(id);
  const at = Date.parse(event.created_at);
  if (Number.isFinite(at)) index.resolvedInfo.set(id, { seq: event.seq, at });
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

/** What happens to a task shows at its first draft; before that there is nothing to show it at. */
function indexSchedule(
  index: TimelineIndex,
  seq: number,
  payload: StatusPayload,
  marks: number[],
): void {
  const { schedule_draft: draft, schedule_updated: update, schedule_deleted: deleted } = payload;
  if (payload.status === "schedule_draft") {
    if (draft && !index.scheduleDraft.has(draft.task_id)) {
      index.scheduleDraft.set(draft.task_id, seq);
    }
  } else if (payload.status === "schedule_updated") {
    const drafted = index.scheduleDraft.get(update?.task_id ?? "");
    if (!update || drafted === undefined) return;
    const revision = (index.scheduleRev.get(update.task_id)?.revision ?? 0) + 1;
    index.scheduleRev.set(update.task_id, { revision, lastUpdate: update });
    marks.push(drafted);
  } else {
    const drafted = index.scheduleDraft.get(deleted?.task_id ?? "");
    if (!deleted || drafted === undefined) return;
    index.scheduleDeleted.set(deleted.task_id, deleted);
    marks.push(drafted);
  }
}

/** How an approval was decided; older events name only how far the allowance reaches. */
export function resolvedDecision(payload: StatusPayload): string | undefined {
  return payload.decision || (payload.approval_scope ? "allow" : undefined);
}

const SWITCH_REASONS: ReadonlySet<unknown> = new Set([
  "user",
  "auto_fallback",
  "auto_fallback_restore",
]);

export function switchReason(payload: StatusPayload): string | undefined {
  const reason = payload.model_switch?.reason;
  return SWITCH_REASONS.has(reason) ? reason : undefined;
}
