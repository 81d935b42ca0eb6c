import type { EgressGuardRecord } from "../notices/egressGuard";
import type { RegroupRecord } from "../notices/regroupNote";

/**
 * Payloads of the events that only folding and the index read. As in every payload from outside,
 * any field may be missing.
 */

export type AttachmentPayload = {
  ref?: string;
  kind?: string;
  name?: string;
  size?: number;
  content_type?: string;
  derived_from?: string;
  annotations?: readonly unknown[];
  previewUrl?: string;
  caption?: string;
};

export type MessagePayload = {
  role?: string;
  text?: string;
  message_id?: string;
  clientMsgId?: string;
  attachments?: readonly AttachmentPayload[];
  turn?: number;
  parent_tool_use_id?: string;
  trigger?: string;
  timer?: { name?: string };
  auto_resume?: boolean;
  delivery_state?: string;
};

export type ThinkingPayload = {
  message_id?: string;
  text?: string;
  duration_ms?: number;
  summary_only?: boolean;
  parent_tool_use_id?: string;
};

export type PlanPayload = {
  plan_id?: string;
  items?: readonly unknown[];
  explanation?: string;
  source_tool_call_id?: string;
  parent_tool_use_id?: string;
};

export type ApprovalPayload = {
  approval_id?: string;
  kind?: string;
  tool_call_id?: string;
  parent_tool_use_id?: string;
  question?: string;
  questions?: readonly { question?: string; secret?: boolean; [field: string]: unknown }[];
  action?: unknown;
  [field: string]: unknown;
};

export type ErrorPayload = {
  code?: string;
  message?: string;
  detail?: string;
  retryable?: boolean;
};

/** A side of a model switch. */
export type ModelRef = { model: string; src?: string; gid?: string };

export type ModelSwitchRecord = {
  from?: ModelRef;
  to?: ModelRef;
  reason?: string;
  compacted?: boolean;
  compact_result?: string;
};

/** A record about a scheduled task that the agent drafted; the schedule card reads the rest of it. */
export type ScheduleRecord = { task_id: string; [field: string]: unknown };

export type TimerEventRecord = {
  task_id: string;
  action?: string;
  name?: string;
  reason?: string;
  expires_at?: string;
};

export type StatusPayload = {
  status?: string;
  reason?: string;
  turn?: number;
  timing?: { duration_ms?: number };
  usage?: unknown;
  git_branch?: string;
  sources?: readonly unknown[];
  approval_id?: string;
  decision?: string;
  approval_scope?: string;
  answered_by?: string;
  superseded?: { from_seq?: number; new_seq?: number; count?: number };
  model_switch?: ModelSwitchRecord;
  regroup?: RegroupRecord;
  timer_event?: TimerEventRecord;
  schedule_draft?: ScheduleRecord;
  schedule_updated?: ScheduleRecord;
  schedule_deleted?: ScheduleRecord;
  egress_guard?: EgressGuardRecord;
  environment_wait?: { state?: string; deadline?: string };
  desktop_control?: { duration_seconds?: number };
};
