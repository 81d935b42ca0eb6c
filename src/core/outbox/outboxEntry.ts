import type {
  ClientMessage,
  MessageAttachment,
  MessageDelivery,
  MessageGate,
} from "../contract/session";
import type { ZhEnMsg } from "../pair";

export type MessageOptions = Partial<ClientMessage>;

/** A message that the service hasn't confirmed yet. */
export type OutboxEntry = {
  clientMsgId: string;
  sessionId: string;
  text: string;
  /** References to files already uploaded. */
  attachments?: readonly MessageAttachment[];
  /** A plain send has none. */
  delivery?: MessageDelivery;
  /** Further fields of the request; they win over the outbox's own. */
  opts?: MessageOptions;
  status: "sending" | "failed";
  /** Wall-clock milliseconds of the first send. */
  createdAt: number;
  /** "NETWORK", "TIMEOUT" or the service's code. */
  errorCode?: string;
  errorText?: string;
  errorMsg?: ZhEnMsg;
};

export type OutboxSendResult = { clientMsgId: string; queued: boolean } & (
  | {
      ok: true;
      delivery?: MessageDelivery;
      /** "delivered" or "awaiting_plan". */
      deliveryState?: string;
      gate?: MessageGate;
    }
  | { ok: false; error: unknown }
);

/** For an entry that the last run of the client left behind, whatever had become of it. */
export const OUTBOX_UNCONFIRMED_MSG: ZhEnMsg = {
  zh: "上次没有确认发出，可重试",
  en: "Last send wasn’t confirmed. Try again",
};

/** An entry that is back from storage. Whether it went out is unknown, so the user decides. */
export function restoredEntry(stored: OutboxEntry, sessionId: string): OutboxEntry {
  const entry: OutboxEntry = { ...stored, sessionId, status: "failed" };
  if (!entry.errorText) {
    entry.errorText = OUTBOX_UNCONFIRMED_MSG.zh;
    entry.errorMsg = OUTBOX_UNCONFIRMED_MSG;
  }
  return entry;
}

/** Whether what storage holds can be an entry. */
export function isEntry(value: unknown): value is OutboxEntry {
  return (
    typeof value === "object" &&
    value !== null &&
    "clientMsgId" in value &&
    typeof value.clientMsgId === "string"
  );
}
