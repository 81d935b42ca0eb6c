import type { Keyed } from "@/core/keyed";
import type { ZhEnMsg } from "@/core/pair";
import type { ApprovalRequest, PlanEntry, ScheduleRecord, WebSource } from "../fold/eventPayloads";
import type {
  NoticeAction,
  NoticeItem,
  NoticeTone,
  RunEnvMark,
  TimerMark,
  TurnEndCode,
} from "../fold/foldItem";
import type { RunApproval, RunTimes } from "../labels/runHead";
import type { EnvWaitNote } from "../notices/envWait";
import type { RegroupNote } from "../notices/regroupNote";
import type { StepPayload, ToolPayload } from "../payloads";
import type { SpawnNote } from "../text/spawnNote";

/**
 * One entry of the list that the screens draw. A row is never changed: what did not change stays
 * the same object, so a view may compare rows by identity.
 */
export type DisplayRow =
  | ActionGroupRow
  | SubagentRow
  | TurnGapRow
  | RunHeadRow
  | UserRow
  | AnswerChunkRow
  | MediaRow
  | ThinkingRow
  | PlanRow
  | ApprovalRow
  | ResultRow
  | ErrorRow
  | StatusRow
  | ScheduleRow
  | SupersededRow
  | DividerRow
  | PlanGateRow;

type Row<Kind extends string> = {
  /** Unique in the session, and the same as long as the row stands for the same thing. */
  readonly key: string;
  readonly kind: Kind;
  /** The first event of the row's block, as text. */
  readonly turnId: string;
};

/** With the event that the row was made from, where it is a single one. */
type EventRow<Kind extends string> = Row<Kind> & { readonly seq?: number };

export type ToolTimes = { readonly at?: string; readonly endAt?: string };

/** Tool calls in a row that belong to one step. */
export type ActionGroupRow = Row<"actionGroup"> & {
  readonly seq: number;
  /** Empty without a step. */
  readonly stepId: string;
  readonly tools: readonly ToolPayload[];
  /** By tool call. */
  readonly toolTimes: Keyed<ToolTimes>;
  readonly step?: StepPayload;
  /** The calls start sessions of their own. */
  readonly spawn?: true;
  readonly at?: string;
  readonly endAt?: string;
};

export type SubagentRow = Row<"subagent"> & {
  readonly seq: number;
  readonly toolCallId: string;
  readonly tool: ToolPayload;
  /** Tool calls made inside it, at any depth. */
  readonly stepCount: number;
  readonly at?: string;
  readonly endAt?: string;
  /** On the first of several in a row: the calls of all of them. The others are `grouped`. */
  readonly group?: readonly string[];
  readonly grouped?: true;
};

/** Draws nothing; marks where a turn begins. */
export type TurnGapRow = EventRow<"turnGap"> & {
  readonly startedAt?: string;
  readonly endedAt?: string;
  readonly end?: TurnEndCode;
  readonly durationMs?: number;
  readonly continued?: true;
};

/** Heads the agent's work on a turn, which can be folded away under it. */
export type RunHeadRow = EventRow<"runHead"> &
  RunTimes & {
    readonly runId: string;
    /** Those that it holds; an answered one stands between two runs. */
    readonly approvals: readonly RunApproval[];
    /** Keys of the rows that a collapsed run hides. */
    readonly process: readonly string[];
    readonly end?: TurnEndCode;
    readonly local?: true;
    readonly continued?: true;
    /** Something in the run needs the user, or still goes on. */
    readonly forceOpen?: true;
  };

export type RowAttachment = {
  readonly id: string;
  readonly kind: string;
  readonly name?: string;
  readonly size?: number;
  readonly contentType?: string;
  readonly derivedFrom?: string;
  readonly annotations?: readonly unknown[];
  readonly previewUrl?: string;
};

export type UserRow = EventRow<"user"> & {
  readonly text: string;
  readonly attachments?: readonly RowAttachment[];
  readonly clientMsgId?: string;
  readonly at?: string;
  readonly edited?: true;
  /** Nobody typed it: a timer sent it, or it is a note about a sub-session. */
  readonly autoResume?: true;
  readonly noteLabel?: string;
  readonly noteMsg?: ZhEnMsg;
  readonly noteIcon?: "sched";
  readonly spawnNote?: SpawnNote;
};

export type AnswerChunkRow = EventRow<"answerChunk"> & {
  readonly messageId: string;
  readonly index: number;
  readonly markdown: string;
  /** On the message's last chunk. */
  readonly last: boolean;
  readonly parent?: string;
};

/** What an answer shows or hands over beside its text. */
export type MediaRow = EventRow<"media"> & {
  readonly messageId: string;
  readonly images: readonly RowAttachment[];
  readonly parent?: string;
  readonly files?: readonly RowAttachment[];
  readonly caption?: string;
};

export type ThinkingRow = EventRow<"thinking"> & {
  readonly messageId: string;
  readonly text: string;
  readonly parent?: string;
  readonly summaryOnly?: true;
  readonly durationMs?: number;
  readonly at?: string;
  /** On the first of several in a row: all of them as one. The others are `merged`. */
  readonly segment?: { readonly durationMs: number; readonly text: string };
  readonly merged?: true;
};

export type PlanRow = Row<"plan"> & {
  readonly planId: string;
  readonly items: readonly PlanEntry[];
  readonly parent?: string;
  readonly explanation?: string;
  readonly at?: string;
};

export type ApprovalRow = Row<"approval"> & {
  readonly approvalId: string;
  readonly approval: ApprovalRequest;
  readonly resolved: boolean;
  readonly decision?: string;
  readonly scope?: string;
  readonly answeredBy?: string;
  readonly answer?: string;
  readonly auto?: true;
  readonly voided?: true;
  /** Asked by a subagent in the background, while the main agent works on. */
  readonly aside?: true;
  readonly at?: string;
  readonly resolvedAt?: string;
};

export type ResultRow = EventRow<"result"> & {
  readonly prLinks: readonly string[];
  readonly files: readonly string[];
  readonly turn?: number;
  /** When the turn ended. */
  readonly at?: string;
  readonly usage?: unknown;
  readonly branch?: string;
  readonly durationMs?: number;
  readonly sources?: readonly WebSource[];
};

export type ErrorRow = EventRow<"error"> & {
  readonly text: string;
  readonly code?: string;
  readonly msg?: ZhEnMsg;
  readonly detail?: string;
  readonly action?: NoticeAction;
  readonly retryable?: boolean;
};

export type ModelSwitch = {
  readonly to: string;
  readonly source?: string;
  readonly sourceMsg?: ZhEnMsg;
  readonly sourceRef?: string;
  readonly byokRef?: string;
  readonly sourceOnly?: true;
  readonly compacted?: boolean;
  readonly compactResult?: string;
};

export type StatusRow = EventRow<"status"> & {
  readonly variant: "notice" | "runEnv" | "modelSwitch";
  readonly text: string;
  readonly tone?: NoticeTone;
  readonly msg?: ZhEnMsg;
  readonly action?: NoticeAction;
  readonly icon?: NoticeItem["icon"];
  readonly runEnv?: RunEnvMark;
  readonly timer?: TimerMark;
  readonly regroup?: RegroupNote;
  readonly envWait?: EnvWaitNote;
  readonly modelSwitch?: ModelSwitch;
};

export type ScheduleRow = Row<"schedule"> & {
  readonly draft: ScheduleRecord;
  readonly revision: number;
  readonly lastUpdate?: ScheduleRecord;
  readonly deleted?: ScheduleRecord;
};

export type SupersededRow = Row<"superseded"> & {
  readonly fromSeq: number;
  readonly newSeq: number;
  readonly count: number;
};

export type DividerRow = Row<"divider"> & {
  readonly text: string;
  readonly msg?: ZhEnMsg;
  readonly sub?: string;
  readonly subMsg?: ZhEnMsg;
};

export type PlanGateRow = Row<"planGate"> & {
  readonly seq: number;
  readonly clientMsgId: string;
  readonly state: string;
  /** The row that offers what can be done about the hold; the one that tells it was lifted. */
  readonly card: boolean;
  readonly done: boolean;
  readonly at?: string;
  readonly expired?: true;
};
