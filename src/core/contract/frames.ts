import { isRecord, jsonOf } from "./outsideData";

/** Every message on the socket is one of these, as JSON text. */
export type RealtimeFrame = {
  type: string;
  /** A reply or an error carries the id of the frame that it answers. */
  id?: string;
  data?: Record<string, unknown>;
};

export type ConnectData = { token?: string; device_id: string; client_version: string };
export type ConnectedData = { heartbeat_interval_ms?: number };

/** Sessions and projects never share a frame. */
export type SubscribeData = {
  subscriptions: { session_id: string; since_seq: number }[] | { project_id: string }[];
};
export type UnsubscribeData = { session_ids?: string[]; project_ids?: string[] };
export type AckData = { session_id: string; max_seq: number };

/** The data of an "event" frame. */
export type RealtimeEvent = {
  /** "persistent", "ephemeral", "session_state", "user" or "tool_output". */
  stream: string;
  session_id: string;
  /** The event's type; on the stream "session_state" the session's new state. */
  type: string;
  payload?: unknown;
  /** Only on persistent events. */
  seq?: number;
  created_at?: string;
  run_id?: string;
  lease_epoch?: number;
  local_seq?: number;
  clientMsgId?: string;
};

export type RealtimeErrorData = {
  code: string;
  message?: string;
  /** Present when the error concerns one session and not the connection. */
  session_id?: string;
  details?: Record<string, unknown>;
};

/** One tool call, in the frames about its output. */
export type ToolOutputRef = { session_id: string; tool_call_id: string };

export type ToolOutputChunk = {
  tool_call_id: string;
  /** Position of `data` in the tool's whole output, in UTF-8 bytes. */
  offset: number;
  data: string;
  snapshot?: boolean;
  ended?: boolean;
};

/** Nothing when the payload of a "tool_output" event is no such piece. */
export function toolOutputChunk(payload: unknown): ToolOutputChunk | undefined {
  if (!isRecord(payload)) return undefined;
  const { tool_call_id, offset, data } = payload;
  const placed = typeof offset === "number" && Number.isFinite(offset) && offset >= 0;
  if (typeof tool_call_id !== "string" || !placed || typeof data !== "string") return undefined;
  return payload as ToolOutputChunk;
}

/** The closes after which the service comes back by itself. */
export const RESTART_CLOSE_CODES: readonly number[] = [1012, 1001];

/** Nothing when the text is no frame. */
export function parseFrame(text: string): RealtimeFrame | undefined {
  const value = jsonOf(text);
  if (!isRecord(value) || typeof value.type !== "string") return undefined;
  const frame: RealtimeFrame = { type: value.type };
  if (typeof value.id === "string") frame.id = value.id;
  if (isRecord(value.data)) frame.data = value.data;
  return frame;
}
