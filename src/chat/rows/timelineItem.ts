import type { PreviewPort } from "@/core/contract/preview";
import type { QueuedMessage } from "@/core/contract/session";
import type { OutboxEntry } from "@/core/outbox/outboxEntry";
import type { DisplayRow } from "@/timeline/rows/displayRow";
import type { AnswerChunk } from "@/timeline/text/answerChunks";

/** One entry of the chat's list. What did not change stays the same object, so views may compare. */
export type TimelineItem = DisplayRow | StreamItem | TailItem;

/** What the agent is writing right now. Its keys are those of the rows that later replace it. */
export type StreamItem = StreamThinkingItem | StreamAnswerItem;

export type StreamThinkingItem = {
  readonly key: string;
  readonly kind: "streamThinking";
  readonly messageId: string;
  readonly text: string;
  /** Wall-clock milliseconds. */
  readonly startedAt: number;
  readonly ended?: true;
  readonly durationMs?: number;
  /** Nothing of the run's work shows yet. */
  readonly initial?: true;
};

export type StreamAnswerItem = {
  readonly key: string;
  readonly kind: "streamAnswer";
  readonly messageId: string;
  readonly chunk: AnswerChunk;
  /** The message's last chunk: the only one that still grows. */
  readonly last: boolean;
};

/** What stands below the newest row. */
export type TailItem = { readonly key: string; readonly kind: "tail" } & (
  | { readonly tail: "outbox"; readonly entry: OutboxEntry }
  | { readonly tail: "summary" }
  | { readonly tail: "preview"; readonly port: PreviewPort }
  | { readonly tail: "queue"; readonly msg: QueuedMessage }
  | { readonly tail: "paused" }
);
