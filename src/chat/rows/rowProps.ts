import type { QueuedMessage } from "@/core/contract/session";
import type { OutboxEntry } from "@/core/outbox/outboxEntry";
import type {
  ActionGroupRow,
  DividerRow,
  ErrorRow,
  MediaRow,
  PlanGateRow,
  PlanRow,
  ResultRow,
  RunHeadRow,
  ScheduleRow,
  StatusRow,
  SubagentRow,
  SupersededRow,
  ThinkingRow,
  UserRow,
} from "@/timeline/rows/displayRow";
import type { PlanGateEnv } from "../planGate/gateUi";

/*
 * What the list hands to each view of a row. Every view is memoised on its props, so whatever did
 * not change must come as the same object.
 */

export type UserMessageProps = { row: UserRow };

export type RunHeadViewProps = { row: RunHeadRow };

/** Something that the agent does. */
type WorkProps<Row> = {
  row: Row;
  /**
   * The agent is still at work on the run that the row belongs to. A step that the run's end cut
   * off keeps its last phase for good, so the row alone can't tell.
   */
  live: boolean;
};

export type ActionGroupViewProps = WorkProps<ActionGroupRow> & {
  /** Free space beneath it that its touch box may take. */
  room?: number;
};
export type SubagentRowViewProps = WorkProps<SubagentRow>;
export type PlanCardProps = WorkProps<PlanRow>;

export type ThinkingViewProps = { row: ThinkingRow };

export type StreamThinkingViewProps = {
  text: string;
  /** Wall-clock milliseconds. */
  startedAt: number;
  ended?: boolean;
  durationMs?: number;
  /** Nothing of the run's work shows yet. */
  initial?: boolean;
};

export type AnswerChunkViewProps = {
  markdown: string;
  /** It won't grow any more. */
  done: boolean;
  /** The text stands between the steps of a run, not at its end. */
  narr?: boolean;
};

export type AnswerSummary = { text: string; seq?: number };

export type ResultViewProps = {
  row: ResultRow;
  /** The whole answer that the result ends, as the rows hold it when this is called. */
  summary: () => AnswerSummary;
};

/** `canRetry`: the session is idle, and nothing but the end of the turn follows the row. */
export type StatusRowViewProps = { row: StatusRow; canRetry: boolean };
export type ErrorRowViewProps = { row: ErrorRow; canRetry: boolean };

export type MediaRowViewProps = { row: MediaRow };

export type SupersededViewProps = { row: SupersededRow };

export type ScheduleRowViewProps = { row: ScheduleRow };

export type PlanGateViewProps = {
  row: PlanGateRow;
  /** The user's cloud computer is being set up. */
  provisioning?: boolean;
  env?: PlanGateEnv;
};

export type DividerViewProps = { row: DividerRow };

export type OutboxRowProps = {
  entry: OutboxEntry;
  onRetry: (clientMsgId: string) => void;
  onRemove: (clientMsgId: string) => void;
};

/**
 * What can be done with a message that waits in the queue. An action that isn't there isn't offered, and
 * one that fails rejects.
 */
export type QueueActions = {
  /** Into the running turn, now. */
  steer?(clientMsgId: string): Promise<unknown>;
  /** Back into the composer. */
  edit(message: QueuedMessage): Promise<unknown>;
  sideChat?(message: QueuedMessage): Promise<unknown>;
  remove(clientMsgId: string): Promise<unknown>;
};

export type QueuedRowProps = { msg: QueuedMessage; actions: QueueActions };
