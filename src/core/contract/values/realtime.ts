/**
 * Fixes the strings of the WebSocket protocol: frame types, streams, close reasons and presence.
 * "ack", "ping", "pong" and "error" are frame types in `SyncFrameTypeValues` too, so the type
 * alone doesn't tell the two protocols apart.
 */
export const WsFrameTypeValues = [
  "connect",
  "connected",
  "subscribe",
  "subscribed",
  "unsubscribe",
  "event",
  "ack",
  "read",
  "presence",
  "ping",
  "pong",
  "error",
  "tool_output_subscribe",
  "tool_output_unsubscribe",
  "tool_output_ack",
] as const;
export const WsStreamValues = [
  "persistent",
  "ephemeral",
  "session_state",
  "user",
  "tool_output",
] as const;
export const WsCloseReasonKindValues = ["server_restart", "server_starting"] as const;
export const PresenceStateValues = ["online", "offline"] as const;
