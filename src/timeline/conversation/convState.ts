import type { SessionEvent } from "@/core/contract/session";
import type { EphemeralEvent } from "@/core/stores/commitStreaming";
import type { AttachmentPayload } from "../fold/eventPayloads";

/** A message of which only pieces have arrived. */
export type StreamEntry = {
  key: string;
  role?: string;
  text: string;
  turn?: unknown;
  /** The subagent's tool call. */
  parent?: string;
};

export type ThinkEntry = {
  key: string;
  text: string;
  summaryOnly?: boolean;
  turn?: unknown;
  parent?: string;
  /** Milliseconds since the epoch. */
  startedAt: number;
  ended?: true;
  durationMs?: number;
};

/** A message sent from here that the log doesn't hold yet. */
export type LocalEntry = {
  clientMsgId: string;
  text: string;
  attachments?: readonly AttachmentPayload[];
  status: "sending" | "sent" | "failed";
  error?: string;
  /** It waits for a plan that lets it run. */
  awaitingPlan?: true;
};

/** An answer to an approval that was given here. */
export type GivenAnswer = {
  decision: string;
  answer?: string;
  scope?: string;
  /** "sending", then how it went, such as "done" or "conflict". */
  status: string;
  error?: string;
  timedOut?: true;
};

/** All that is known of one conversation. A change makes a new one; what it doesn't touch is shared. */
export type ConvState = {
  /** In increasing order. */
  readonly persisted: readonly SessionEvent[];
  readonly maxSeq: number;
  readonly streams: ReadonlyMap<string, StreamEntry>;
  readonly thinks: ReadonlyMap<string, ThinkEntry>;
  /** Ids of messages that the log holds; those of thinking begin with "th:". */
  readonly doneMessageIds: ReadonlySet<string>;
  readonly outbox: readonly LocalEntry[];
  readonly answers: ReadonlyMap<string, GivenAnswer>;
  /** When the user's latest message began a turn that the log doesn't show yet. */
  readonly localTurnStart?: number;
  readonly queue?: Readonly<Record<string, unknown>>;
};

export const initialConv: ConvState = {
  persisted: [],
  maxSeq: 0,
  streams: new Map(),
  thinks: new Map(),
  doneMessageIds: new Set(),
  outbox: [],
  answers: new Map(),
};

export type ConvAction =
  | { type: "reset" }
  | { type: "hydrate"; state: ConvState }
  | { type: "prepend"; msgs: readonly SessionEvent[] }
  | { type: "persistent"; msg: SessionEvent }
  | { type: "ephemeral"; ev: EphemeralEvent }
  | ({ type: "send"; startedAt?: number } & Pick<
      LocalEntry,
      "clientMsgId" | "text" | "attachments"
    >)
  | { type: "unsend"; clientMsgId: string }
  | ({ type: "sendResult"; awaitingPlan?: boolean } & Pick<
      LocalEntry,
      "clientMsgId" | "status" | "error"
    >)
  | ({ type: "answer"; approvalId: string } & Pick<GivenAnswer, "decision" | "answer" | "scope">)
  | {
      type: "answerResult";
      approvalId: string;
      status: string;
      error?: string;
      timedOut?: boolean;
    };

/** Whether a message from here has the agent at work. */
export function runsTurn({ status, awaitingPlan }: LocalEntry): boolean {
  return status !== "failed" && !awaitingPlan;
}
