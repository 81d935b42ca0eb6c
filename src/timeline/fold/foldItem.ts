import type { ZhEnMsg } from "@/core/pair";
import type { EnvWaitNote } from "../notices/envWait";
import type { RegroupNote } from "../notices/regroupNote";
import type { StepPayload, ToolPayload } from "../payloads";
import type { SpawnNote } from "../text/spawnNote";
import type {
  ApprovalRequest,
  AttachmentPayload,
  ModelRef,
  PlanEntry,
  ScheduleRecord,
  WebSource,
} from "./eventPayloads";

/** What folding makes of a block's events: one item for each thing that the timeline shows. */
export type FoldItem =
  | DividerItem
  | SupersededItem
  | UserItem
  | PlanGateItem
  | AssistantItem
  | PlanItem
  | ToolItem
  | ThinkingItem
  | ApprovalItem
  | TurnItem
  | ResultItem
  | NoticeItem
  | ScheduleItem
  | ModelSwitchItem;

/** Where the part of a forked session begins that is its own. */
export type DividerItem = {
  kind: "divider";
  key: string;
  text: string;
  msg: ZhEnMsg;
  sub: string;
  subMsg: ZhEnMsg;
};

/** Stands where an edit replaced earlier messages. */
export type SupersededItem = {
  kind: "superseded";
  key: string;
  fromSeq: number;
  newSeq: number;
  count: number;
};

export type UserItem = {
  kind: "user";
  key: string;
  seq: number;
  at: string;
  clientMsgId?: string;
  text: string;
  attachments?: readonly AttachmentPayload[];
  edited?: true;
  /** Nobody typed this message: a timer or the state of a sub-session sent it. */
  autoResume?: true;
  noteLabel?: string;
  noteMsg?: ZhEnMsg;
  noteIcon?: "sched";
  spawnNote?: SpawnNote;
};

/** A message that waits, or waited, for a plan that lets it run. */
export type PlanGateItem = {
  kind: "plangate";
  key: string;
  seq: number;
  clientMsgId: string;
  at: string;
  state: string;
  card: boolean;
  done: boolean;
  expired: boolean;
};

export type AssistantItem = {
  kind: "assistant";
  key: string;
  seq: number;
  mid?: string;
  text: string;
  parent?: string;
  media?: readonly AttachmentPayload[];
  files?: readonly AttachmentPayload[];
};

export type PlanItem = {
  kind: "plan";
  key: string;
  /** The event that anchors the plan; its rows carry none. */
  seq: number;
  planId: string;
  items: readonly PlanEntry[];
  explanation?: string;
  at: string;
  parent?: string;
};

export type ToolItem = {
  kind: "tool";
  key: string;
  /** The call as its events so far tell it, the later over the earlier. */
  tool: ToolPayload;
  /** Of the call's first event, as is `at`. */
  seq: number;
  at: string;
  /** When the latest event of the call came. */
  endAt: string;
  step?: StepPayload;
};

export type ThinkingItem = {
  kind: "thinking";
  key: string;
  mid?: string;
  at: string;
  text: string;
  summaryOnly?: true;
  durationMs?: number;
  parent?: string;
};

/** An answer given in this client that the log doesn't hold yet. */
export type LocalAnswer = { status?: string };

export type ApprovalItem = {
  kind: "approval";
  key: string;
  approval: ApprovalRequest;
  resolved: boolean;
  at: string;
  resolvedAt?: string;
  local?: LocalAnswer;
  decision?: string;
  scope?: string;
  answeredBy?: string;
  /** A rule allowed it, nobody was asked. */
  auto?: true;
  /** What was answered to a question, as one text. */
  answer?: string;
  /** Its turn ended before anybody answered. */
  voided?: true;
  /** Asked by a subagent in the background, while the main agent works on. */
  aside?: true;
};

export type TurnEndCode = "done" | "stop" | "fail" | "interrupt" | "steer" | "pause";

/** The head of a turn; `end` and what follows it come with the turn's end. */
export type TurnItem = {
  kind: "turn";
  key: string;
  at: string;
  /** It goes on with a turn that the user steered. */
  continued?: true;
  /** How long that one had waited for answers; `at` is when it began. */
  waitedMs?: number;
  endAt?: string;
  end?: TurnEndCode;
  /** As the service reports it; absent when the turn may have waited for an answer. */
  durationMs?: number;
  sources?: readonly WebSource[];
};

export type ResultItem = {
  kind: "result";
  key: string;
  turn?: number;
  prLinks: readonly string[];
  files: readonly string[];
  usage?: unknown;
  branch?: string;
  durationMs?: number;
};

export type NoticeTone = "info" | "warning" | "danger";

/** The state of the computer that runs the agent, as some notices tell it. */
export type RunEnvMark = "upgrading" | "upgraded" | "shutdown" | "helper_offline" | "dormant";

export type NoticeAction = { label: string; url: string; labelMsg: ZhEnMsg };

export type TimerMark = { taskId: string; action?: string; renewable?: true };

export type NoticeItem = {
  kind: "notice";
  key: string;
  tone: NoticeTone;
  text: string;
  /** Absent when the text comes from the service: it then shows as it is in both languages. */
  msg?: ZhEnMsg;
  icon?: "loader" | "info" | "mouse" | "folder";
  rn?: RunEnvMark;
  timer?: TimerMark;
  envWait?: EnvWaitNote;
  regroup?: RegroupNote;
  action?: NoticeAction;
  detail?: string;
  code?: string;
  retryable?: boolean;
};

export type ScheduleItem = {
  kind: "schedule";
  key: string;
  draft: ScheduleRecord;
  /** How often the task was updated since. */
  revision: number;
  lastUpdate?: ScheduleRecord;
  deleted?: ScheduleRecord;
};

export type ModelSwitchItem = {
  kind: "mswitch";
  key: string;
  /** The model switched to. */
  to: string;
  compacted?: boolean;
  compactResult?: string;
  reason?: string;
  from?: ModelRef;
  toRef?: ModelRef;
  /** Who pays for the model, as a word to show. */
  source?: string;
  sourceMsg?: ZhEnMsg;
  sourceRef?: string;
  byokRef?: string;
  /** The model stayed, only who pays for it changed. */
  sourceOnly?: true;
};
