import type { EgressGuardRecord } from "../notices/egressGuard";
import type { PlanGateRecord } from "../notices/planGateIndex";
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

/** A task of a plan; `active_title` says it in the words for while it is being done. */
export type PlanEntry = { id?: string; title?: string; active_title?: string; status?: string };

export type PlanPayload = {
  plan_id?: string;
  items?: readonly PlanEntry[];
  explanation?: string;
  source_tool_call_id?: string;
  parent_tool_use_id?: string;
};

export type ApprovalQuestion = {
  question_id?: string;
  header?: string;
  question?: string;
  options?: readonly { label?: string }[];
  multi_select?: boolean;
  /** An answer in the user's own words will do, too. */
  allow_other?: boolean;
  secret?: boolean;
};

/** What the agent waits for the user to allow, answer or do. */
export type ApprovalRequest = {
  approval_id?: string;
  kind?: string;
  tool_call_id?: string;
  parent_tool_use_id?: string;
  tool?: string;
  /** The command, the place, the text of the mail or the help that is asked for. */
  detail?: string;
  /** Set when the tool would do something outside, such as sending a mail. */
  action?: { kind?: string; to?: readonly string[]; subject?: string };
  questions?: readonly ApprovalQuestion[];
  /** In place of `questions`, with `options`, when there is a single one. */
  question?: string;
  options?: readonly string[];
  secret_request?: { env_name?: string; reason?: string; label?: string };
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

/** A scheduled task that the agent drafted, or what changed about it later. */
export type ScheduleRecord = {
  task_id: string;
  project_id?: string;
  name?: string;
  cron?: string;
  timezone?: string;
};

/** A page that the agent drew on. */
export type WebSource = { url?: string; title?: string };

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
  sources?: readonly WebSource[];
  approval_id?: string;
  decision?: string;
  approval_scope?: string;
  answered_by?: string;
  subagent_ids?: readonly string[];
  superseded?: { from_seq?: number; new_seq?: number; count?: number };
  model_switch?: ModelSwitchRecord;
  regroup?: RegroupRecord;
  plan_gate?: PlanGateRecord;
  timer_event?: TimerEventRecord;
  schedule_draft?: ScheduleRecord;
  schedule_updated?: ScheduleRecord;
  schedule_deleted?: ScheduleRecord;
  egress_guard?: EgressGuardRecord;
  environment_wait?: { state?: string; deadline?: string };
  desktop_control?: { duration_seconds?: number };
};
