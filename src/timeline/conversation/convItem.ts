import type { FoldItem } from "../fold/foldItem";
import type { LocalEntry } from "./convState";

type Nesting = {
  /** On a tool call that started a subagent: what that did. */
  children?: ConvItem[];
};

/** What a conversation shows: what the log holds, and what only this client knows so far. */
export type ConvItem = (FoldItem | StreamedAnswer | StreamedThinking | LocalMessage | LocalTurn) &
  Nesting;

export type StreamedAnswer = {
  kind: "assistant";
  key: string;
  mid: string;
  text: string;
  streaming: true;
  parent?: string;
};

export type StreamedThinking = {
  kind: "thinking";
  key: string;
  mid: string;
  text: string;
  streaming?: true;
  /** Milliseconds since the epoch. */
  startedAt: number;
  durationMs?: number;
  summaryOnly?: boolean;
  parent?: string;
};

export type LocalMessage = {
  kind: "user";
  key: string;
  clientMsgId: string;
  text: string;
  attachments?: LocalEntry["attachments"];
  outbox: LocalEntry;
};

/** The turn that a message from here has begun, until the log shows it. */
export type LocalTurn = { kind: "turn"; key: "tn-local"; at: string; local: true };
