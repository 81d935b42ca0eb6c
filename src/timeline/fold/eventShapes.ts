import type { SessionEvent } from "@/core/contract/session";
import type { AnyShape, Shape } from "@/core/shape";
import type { StepPayload, ToolPayload } from "../payloads";
import type {
  ApprovalRequest,
  ErrorPayload,
  MessagePayload,
  ModelRef,
  PlanPayload,
  ScheduleRecord,
  StatusPayload,
  ThinkingPayload,
} from "./eventPayloads";

/** The fields of an event around its payload that the timeline reads. */
export const ENVELOPE_SHAPE = {
  type: "text",
  created_at: "text",
  run_id: "text",
  clientMsgId: "text",
  edited_from_seq: "number",
  superseded_by_seq: "number",
} satisfies { [Field in keyof SessionEvent]?: AnyShape };

const message: Shape<MessagePayload> = {
  role: "text",
  text: "text",
  message_id: "text",
  clientMsgId: "text",
  attachments: [
    {
      ref: "text",
      kind: "text",
      name: "text",
      size: "number",
      content_type: "text",
      derived_from: "text",
      annotations: ["any"],
      previewUrl: "text",
      caption: "text",
    },
  ],
  turn: "number",
  parent_tool_use_id: "text",
  trigger: "text",
  timer: { name: "text" },
  auto_resume: "any",
  delivery_state: "text",
};

const thinking: Shape<ThinkingPayload> = {
  message_id: "text",
  text: "text",
  duration_ms: "number",
  summary_only: "any",
  parent_tool_use_id: "text",
};

const tool: Shape<ToolPayload> = {
  tool_call_id: "text",
  tool: "text",
  phase: "text",
  input: "any",
  output: "any",
  exit_code: "number",
  path: "text",
  file_count: "number",
  step_id: "text",
  parent_tool_use_id: "text",
  subagent: {
    state: "text",
    order: "number",
    description: "text",
    task_type: "text",
    workflow_name: "text",
    agent_type: "text",
    brief: "text",
    model: "text",
    effort: "text",
    background: "any",
    started_at: "text",
    ended_at: "text",
    duration_ms: "number",
    files: [{ path: "text", added: "number", removed: "number" }],
    summary: "text",
  },
  interrupted: "any",
  mentions: ["any"],
};

const step: Shape<StepPayload> = {
  step_id: "text",
  status: "text",
  title: "text",
  title_source: "text",
  result_text: "text",
  added: "number",
  removed: "number",
};

const plan: Shape<PlanPayload> = {
  plan_id: "text",
  items: [{ id: "text", title: "text", active_title: "text", status: "text" }],
  explanation: "text",
  source_tool_call_id: "text",
  parent_tool_use_id: "text",
};

const approval: Shape<ApprovalRequest> = {
  approval_id: "text",
  kind: "text",
  tool_call_id: "text",
  parent_tool_use_id: "text",
  tool: "text",
  detail: "text",
  action: { kind: "text", to: ["text"], subject: "text" },
  questions: [
    {
      question_id: "text",
      header: "text",
      question: "text",
      options: [{ label: "text" }],
      multi_select: "any",
      allow_other: "any",
      secret: "any",
    },
  ],
  question: "text",
  options: ["text"],
  secret_request: { env_name: "text", reason: "text", label: "text" },
};

const error: Shape<ErrorPayload> = {
  code: "text",
  message: "text",
  detail: "text",
  retryable: "any",
};

const modelRef: Shape<ModelRef> = { model: "text", src: "text", gid: "text" };

const schedule: Shape<ScheduleRecord> = {
  task_id: "text",
  project_id: "text",
  name: "text",
  cron: "text",
  timezone: "text",
};

const status: Shape<StatusPayload> = {
  status: "text",
  reason: "text",
  turn: "number",
  timing: { duration_ms: "number" },
  usage: "any",
  git_branch: "text",
  sources: [{ url: "text", title: "text" }],
  approval_id: "text",
  decision: "text",
  approval_scope: "text",
  answered_by: "text",
  subagent_ids: ["text"],
  superseded: { from_seq: "number", new_seq: "number", count: "number" },
  model_switch: {
    from: modelRef,
    to: modelRef,
    reason: "text",
    compacted: "any",
    compact_result: "text",
  },
  regroup: {
    kind: "text",
    from_group: "text",
    to_group: "text",
    run_project_id: "text",
    undo_of_seq: "number",
  },
  plan_gate: {
    state: "text",
    clientMsgId: "text",
    client_msg_ids: ["text"],
    seq: "number",
    cancel_reason: "text",
  },
  timer_event: {
    task_id: "text",
    action: "text",
    name: "text",
    reason: "text",
    expires_at: "text",
  },
  schedule_draft: schedule,
  schedule_updated: schedule,
  schedule_deleted: schedule,
  egress_guard: {
    kind: "text",
    reason: "text",
    scope: "text",
    targets: [
      {
        addr: "text",
        port: "number",
        label: "text",
        count: "number",
        first_at: "text",
        last_at: "text",
        model_base_url: "any",
      },
    ],
    more: "number",
    notice_id: "text",
  },
  environment_wait: { state: "text", deadline: "text" },
  desktop_control: { duration_seconds: "number" },
};

/** By type of event. */
export const PAYLOAD_SHAPES = { message, thinking, tool, step, plan, approval, error, status };
