import type { SessionEvent } from "@/core/contract/session";
import { TURN_END } from "@/core/stores/turnEnd";
import { CREDENTIALS_UNAVAILABLE_CODE, ENV_UNRESPONSIVE_CODE } from "../notices/envWait";
import { indexPlanGate } from "../notices/planGateIndex";
import type { StepPayload, ToolPayload } from "../payloads";
import { hiddenAutoResume } from "../text/messageIds";
import type { ApprovalRequest, PlanPayload, StatusPayload } from "./eventPayloads";
import { endApprovals, indexApproval } from "./indexApprovals";
import { indexStatus } from "./indexStatus";
import { mark } from "./marks";
import { switchReason } from "./modelSwitchItem";
import { isReplaced } from "./supersededRanges";
import type { TimelineIndex } from "./timelineIndex";
import { hideTool, indexTool, updateTool } from "./toolCalls";
import { RUNNER_UPGRADING } from "./turnEndTexts";

/** An event threw while it was indexed. The index may hold half of it, and is of no more use. */
export class IndexFailure extends Error {
  constructor(
    readonly seq: number,
    readonly thrown: unknown,
  ) {
    super(`Event ${seq} can’t be indexed`);
  }
}

/**
 * Feeds new events to the index. Returns the events, older ones or of this very batch, whose items
 * may come out differently now; with repeats and in no order. Throws only an `IndexFailure`.
 */
export function indexEvents(index: TimelineIndex, events: readonly SessionEvent[]): number[] {
  const marks: number[] = [];
  for (const event of events) {
    try {
      if (isReplaced(event)) indexEnds(index, event, marks);
      else indexEvent(index, event, marks);
    } catch (error) {
      throw new IndexFailure(event.seq, error);
    }
  }
  return marks;
}

function indexEvent(index: TimelineIndex, event: SessionEvent, marks: number[]): void {
  followUpgrade(index, event, marks);
  const { payload } = event;
  switch (payload && event.type) {
    case "tool":
      if (!payload.tool_call_id) break;
      indexTool(index.tools, event, payload as ToolPayload, marks);
      if (payload.step_id) followStep(index, event.seq, payload as ToolPayload);
      break;
    case "step":
      indexStep(index, payload as StepPayload, marks);
      break;
    case "thinking":
      markParent(index, payload, marks);
      break;
    case "message":
      followHolds(index, event, marks);
      markParent(index, payload, marks);
      break;
    case "plan":
      indexPlan(index, event.seq, payload as PlanPayload, marks);
      break;
    case "approval":
      indexApproval(index, event.seq, payload as ApprovalRequest, marks);
      break;
    case "status":
      followHolds(index, event, marks);
      indexStatus(index, event, payload as StatusPayload, marks);
      break;
    case "error":
      followHolds(index, event, marks);
  }
}

/** Of an event that an edit replaced: how it ended what had begun before the edited message. */
function indexEnds(index: TimelineIndex, event: SessionEvent, marks: number[]): void {
  const { payload } = event;
  switch (payload && event.type) {
    case "tool": {
      const tool = payload as ToolPayload;
      const call = index.tools.get(tool.tool_call_id);
      if (call) updateTool(call, event, tool, marks);
      break;
    }
    case "step": {
      const step = payload as StepPayload;
      if (index.stepTools.has(step.step_id)) indexStep(index, step, marks);
      break;
    }
    case "status":
      endApprovals(index, event, payload as StatusPayload, marks);
  }
}

/** A used-up quota, a computer that doesn’t answer or the user’s plan may keep the agent waiting. */
function followHolds(index: TimelineIndex, event: SessionEvent, marks: number[]): void {
  followQuota(index, event, marks);
  followEnvWait(index, event, marks);
  markAll(marks, indexPlanGate(index.planGate, event));
}

/** A subagent shows what was said inside it. */
function markParent(
  index: TimelineIndex,
  { parent_tool_use_id: parent }: SessionEvent["payload"],
  marks: number[],
): void {
  if (typeof parent === "string") mark(marks, index.tools.get(parent)?.seqs[0]);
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
