import type {
  ChosenModel,
  CredentialSource,
  Effort,
  Harness,
  SubscriptionProvider,
} from "./catalog";
import {
  asksOnly,
  type Empty,
  type Entries,
  entry,
  type Open,
  once,
  type Page,
  patient,
  repeatable,
  urgent,
} from "./entry";
import type { RunLocation } from "./project";
import type { SideChatHistory, SideChatRecord, SideChatTurn } from "./sideChat";
import type { SlashCommand } from "./slashCommand";
import type { ApprovalDecisionValues, ApprovalScopeValues } from "./values/approvals";
import type {
  EventTypeValues,
  MessageDeliveryStateValues,
  MessageDeliveryValues,
  PlanGateStateValues,
  QueueStateValues,
  UploadAttachmentKindValues,
} from "./values/events";
import type { PermissionCapValues } from "./values/machines";
import type {
  ControlSideValues,
  PauseReasonValues,
  PermissionModeValues,
  SessionOriginValues,
  SessionStateValues,
  SessionSurfaceValues,
  SuspendReasonValues,
  ToolExecSiteValues,
  TurnOutcomeValues,
} from "./values/sessions";

/** One conversation with an agent, and the model that it runs with. Times are ISO 8601. */
export type Session = ChosenModel & {
  session_id: string;
  workspace_id?: string;
  project_id?: string;
  /** It belongs to no project. */
  standalone?: boolean;
  title?: string;
  /** The service is still thinking of a title. */
  title_pending?: boolean;
  pinned?: boolean;
  surface?: Open<typeof SessionSurfaceValues>;
  origin?: Open<typeof SessionOriginValues>;

  state: Open<typeof SessionStateValues>;
  suspend_reason?: Open<typeof SuspendReasonValues>;
  pause_reason?: Open<typeof PauseReasonValues>;
  /** It goes on by itself when its machine is back. */
  auto_resume_on_reconnect?: boolean;
  last_turn_outcome?: Open<typeof TurnOutcomeValues>;
  /** Subagents that still run after the turn has ended. */
  background_subagents?: number;
  /** Present while one of its messages is held for want of a plan. */
  gate?: MessageGate;
  /** How much of the model's context window the conversation fills. */
  context_tokens?: number;

  /** Rises with every change of the record. */
  revision?: number;
  /** Sent with every message, so that the service can refuse one meant for an earlier state. */
  control_epoch?: number;
  last_seq?: number;
  created_at?: string;
  updated_at?: string;
  last_activity_at?: string;
  last_turn_at?: string;

  /** The session that it was forked from or, if `spawned`, whose agent started it. */
  parent_session_id?: string;
  spawned?: boolean;
  /** The last event that a fork shares with its parent. */
  fork_last_seq?: number;

  run_location?: RunLocation;
  control_side?: Open<typeof ControlSideValues>;
  tool_exec_site?: Open<typeof ToolExecSiteValues>;
  /** The machines on which its tools and its agent run. */
  exec_machine_id?: string;
  runner_machine_id?: string;

  permission_mode?: Open<typeof PermissionModeValues>;
  /** The most that its machine allows. */
  permission_cap?: Open<typeof PermissionCapValues>;
  radazevid?: boolean;
};

/** One entry of a session's persistent log. Shared read-only by every reader once stored. */
export type SessionEvent = {
  session_id: string;
  /** Position in the session's log, from 1, unique and increasing. */
  seq: number;
  type: Open<typeof EventTypeValues>;
  payload: Record<string, unknown>;
  /** ISO 8601. */
  created_at: string;
  run_id?: string;
  lease_epoch?: number;
  local_seq?: number;
  clientMsgId?: string;
  /** Only on events fetched over HTTP: the message this one edits, or the later one that replaces it. */
  edited_from_seq?: number;
  superseded_by_seq?: number;
};

/** How a message reaches an agent that is at work. */
export type MessageDelivery = Open<typeof MessageDeliveryValues>;

/** Holds a message back until its sender has a plan. */
export type MessageGate = { state?: Open<typeof PlanGateStateValues>; clientMsgId?: string };

/** How a message refers to a file. Other clients attach more kinds than uploads. */
export type MessageAttachment = {
  kind: Open<typeof UploadAttachmentKindValues>;
  /** For an upload, its `attachment_id`. */
  ref: string;
  name?: string;
  size?: number;
  content_type?: string;
  /** What the agent says of a file that it sends. */
  caption?: string;
};

export type ClientMessage = {
  /** The service takes each id once, however often it is sent. */
  clientMsgId: string;
  text?: string;
  attachments?: readonly MessageAttachment[];
  control_epoch?: number;
  delivery?: MessageDelivery;
  /** Without a plan the message is held rather than refused. */
  defer_on_plan_required?: boolean;
};

export type SendReply = {
  /** The message waits in the service's queue until the agent is free. */
  queued?: boolean;
  delivery?: MessageDelivery;
  delivery_state?: Open<typeof MessageDeliveryStateValues>;
  gate?: MessageGate;
};

/** A message that waits for the agent. */
export type QueuedMessage = {
  clientMsgId: string;
  text?: string;
  attachments?: readonly MessageAttachment[];
  state?: Open<typeof QueueStateValues>;
  /** Present while the message waits for a timer. */
  timer?: object;
};

type Queue = { items?: readonly QueuedMessage[] };

/** Where a file's bytes go. If it names a kind or a type, they hold over the client's. */
export type UploadTicket = {
  upload_url: string;
  attachment_id: string;
  kind?: Open<typeof UploadAttachmentKindValues>;
  content_type?: string;
};

export type QuestionAnswer = { question_id: string; answers: readonly string[] };

/** How a request names a model and who pays for it. What it leaves out is the default. */
export type ModelRequest = {
  model?: string;
  reasoning_effort?: Effort;
  credential_source?: CredentialSource;
  subscription_provider?: SubscriptionProvider;
  subscription_account_id?: string;
  byok_key_id?: string;
};

export const sessionCalls = {
  /** The sheet for a new session keeps its key for as long as it is open. */
  "session.CreateSession": once<{
    params: ModelRequest & {
      project_id?: string;
      run_location?: RunLocation;
      exec_machine_id?: string;
      harness?: Harness;
      radazevid?: boolean;
      permission_mode?: Open<typeof PermissionModeValues>;
      /** The mode "full" is refused without it. */
      confirm_full_access?: boolean;
    };
    reply: Session;
  }>("session_id"),
  "session.GetSession": entry<{ params: Empty; reply: Session }>("session_id"),
  "session.ListRecentSessions": urgent(
    entry<{
      params: { q?: string; project_id?: string; per_project_limit?: number; page?: Page };
      reply: { sessions?: readonly Session[] };
    }>(),
  ),
  "session.Rename": once<{ params: { title: string }; reply: Session }>("session_id"),
  /** Its sub-sessions move too, and all keep their history. */
  "session.MoveToProject": repeatable<{ params: { project_id: string }; reply: Session }>(
    "session_id",
  ),
  "session.Pin": repeatable<{ params: Empty; reply: Empty }>(),
  "session.Unpin": repeatable<{ params: Empty; reply: Empty }>(),
  "session.Archive": repeatable<{ params: Empty; reply: Empty }>(),
  "session.Delete": repeatable<{ params: Empty; reply: Empty }>(),
  "session.Fork": repeatable<{ params: { up_to_seq?: number }; reply: { session_id?: string } }>(),
  "session.ExportSessionShare": repeatable<{
    params: Empty;
    reply: { download_url: string; filename?: string };
  }>("download_url"),

  /** The outbox repeats it by the id of its message. */
  "session.SendMessage": once<{ params: ClientMessage; reply: SendReply }>(),
  "session.EditMessage": repeatable<{
    params: { seq: number; clientMsgId: string; text: string };
    reply: SendReply;
  }>(),
  /** Its turn goes on. */
  "session.StopSubagent": repeatable<{ params: Empty; reply: Empty }>(),
  /** A late repetition would stop the next turn. */
  "session.StopTurn": once<{ params: Empty; reply: Empty }>(),
  "session.ListQueuedMessages": entry<{ params: Empty; reply: Queue }>(),
  "session.SteerQueuedMessage": repeatable<{ params: Empty; reply: Queue }>(),
  "session.WithdrawQueuedMessage": repeatable<{ params: Empty; reply: Empty }>(),
  "session.AnswerApproval": repeatable<{
    params: {
      decision: Open<typeof ApprovalDecisionValues>;
      scope?: Open<typeof ApprovalScopeValues>;
      /** The answer to a lone question, as one text. */
      answer?: string;
      answers?: readonly QuestionAnswer[];
      secret_value?: string;
    };
    reply: Empty;
  }>(),

  "session.ListSlashCommands": entry<{
    /** The language of the descriptions. */
    params: { lang: "en" | "zh" };
    reply: { commands?: readonly SlashCommand[] };
  }>(),

  /** The same `client_ref` finds the same side chat again. It knows the session up to `from_seq`. */
  "session.OpenSideChat": repeatable<{
    params: { client_ref: string; from_seq?: number };
    reply: SideChatRecord;
  }>("side_chat_id"),
  "session.GetSideChat": entry<{ params: Empty; reply: Partial<SideChatRecord> }>(),
  /** Asked again under its id, a question counts once. */
  "session.SendSideChatMessage": once<{
    params: { client_msg_id: string; text: string; history: SideChatHistory; retry?: boolean };
    reply: SideChatTurn;
  }>("turn_id", "state"),
  "session.StopSideChat": repeatable<{ params: { turn_id: string }; reply: Empty }>(),

  "session.CreateAttachmentUpload": patient<{
    params: {
      kind: Open<typeof UploadAttachmentKindValues>;
      name: string;
      size: number;
      /** Of images only. */
      content_type?: string;
    };
    reply: UploadTicket;
  }>("upload_url", "attachment_id"),
  "session.GetAttachmentURL": entry<{ params: Empty; reply: { url: string } }>("url"),

  "session.PreviewSwitchModel": asksOnly<{
    params: ModelRequest;
    /** Whether the conversation is too long for that model as it is. */
    reply: { compact_needed?: boolean };
  }>(),
  "session.SwitchModel": repeatable<{
    params: ModelRequest & { confirm_compact?: boolean };
    reply: Session;
  }>("session_id"),
  "session.SetRadazevid": once<{ params: { enabled: boolean }; reply: Session }>("session_id"),
  "session.SetPermissionMode": once<{
    params: { permission_mode: Open<typeof PermissionModeValues>; confirm_full_access?: boolean };
    reply: Session;
  }>("session_id"),
} satisfies Entries;
