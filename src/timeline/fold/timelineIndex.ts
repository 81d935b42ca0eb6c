import type { PlanGateIndex } from "../notices/planGateIndex";
import { createPlanGateIndex } from "../notices/planGateIndex";
import type { StepPayload } from "../payloads";
import type { PlanPayload, ScheduleRecord } from "./eventPayloads";
import type { ToolCalls } from "./toolCalls";

/**
 * What the items of a session need to know of events in other, mostly later blocks. Fed by
 * `indexEvents`, each event once and in order; folding and rows only read it. "Seq" is always the
 * number of an event.
 */
export type TimelineIndex = {
  tools: ToolCalls;
  /** By step: the first events of the calls that belong to it. */
  stepTools: Map<string, number[]>;
  steps: Map<string, StepPayload>;

  /** By approval, from here to `voided`. */
  approvalFirst: Map<string, number>;
  /** Those without an answer yet, with the subagent's call that asks. */
  openApprovals: Map<string, string | undefined>;
  resolved: Set<string>;
  decisions: Map<string, string>;
  answeredBy: Map<string, string>;
  scopes: Map<string, string>;
  /** The event that resolved or voided it, with its time in milliseconds since the epoch. */
  resolvedInfo: Map<string, { seq: number; at: number }>;
  /** Ended by the end of their turn and not by an answer. */
  voided: Set<string>;
  /** Asked by a subagent that works beside the main agent. */
  askedAside: Set<string>;
  /** The first allowance for the whole session. */
  firstSessionResolvedSeq: number;

  /** By plan: its latest content, and the event at which it is shown. */
  planLatest: Map<string, PlanPayload>;
  planAnchor: Map<string, number>;
  planFirstInTurn: Map<string, { turnSeq: number; seq: number }>;
  /** Where the latest turn started. */
  planTurnSeq: number;

  /** By scheduled task. */
  scheduleDraft: Map<string, number>;
  scheduleRev: Map<string, { revision: number; lastUpdate: ScheduleRecord }>;
  scheduleDeleted: Map<string, ScheduleRecord>;
  timerLatest: Map<string, number>;

  planGate: PlanGateIndex;
  /** Moves between projects that were undone later. */
  regroupUndone: Set<number>;
  /** By notice id. */
  egressLatest: Map<string, number>;
  envWaitOpen?: number;
  envWaitClosed: Set<number>;
  /** The "runner_upgrading" error that still holds. */
  upgradingSeq?: number;
  /** A used-up quota that a switch of model may still take over; those that one did. */
  quotaErrSeq?: number;
  quotaMerged: Set<number>;
};

export function createTimelineIndex(): TimelineIndex {
  return {
    tools: new Map(),
    stepTools: new Map(),
    steps: new Map(),
    approvalFirst: new Map(),
    openApprovals: new Map(),
    resolved: new Set(),
    decisions: new Map(),
    answeredBy: new Map(),
    scopes: new Map(),
    resolvedInfo: new Map(),
    voided: new Set(),
    askedAside: new Set(),
    firstSessionResolvedSeq: Number.POSITIVE_INFINITY,
    planLatest: new Map(),
    planAnchor: new Map(),
    planFirstInTurn: new Map(),
    planTurnSeq: 0,
    scheduleDraft: new Map(),
    scheduleRev: new Map(),
    scheduleDeleted: new Map(),
    timerLatest: new Map(),
    planGate: createPlanGateIndex(),
    regroupUndone: new Set(),
    egressLatest: new Map(),
    envWaitClosed: new Set(),
    quotaMerged: new Set(),
  };
}
