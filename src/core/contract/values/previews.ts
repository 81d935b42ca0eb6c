/**
 * Fixes the strings for previews, the messages exchanged with their frame, shares, uploads and the
 * relay. Words recur between the lists with different neighbours, such as "expired" for both a
 * share and an upload, so a bare string doesn't tell which list it came from.
 */
export const PreviewTunnelStateValues = ["ready", "preparing"] as const;
export const PreviewPortSourceValues = ["runner_report"] as const;
export const PreviewFrameStatusValues = [
  "ok",
  "unreachable",
  "upstream_error",
  "frame_blocked",
  "env_not_ready",
  "auth_blocked",
  "tunnel_preparing",
] as const;
/**
 * "annotate_mark" and "annotate_marks" are two separate kinds that differ by one letter.
 */
export const PreviewFrameMessageKindValues = [
  "status",
  "location",
  "navigate",
  "back",
  "forward",
  "reload",
  "annotate",
  "annotate_marks",
  "annotate_focus",
  "annotate_track",
  "annotate_pick",
  "annotate_rect",
  "annotate_mark",
  "key",
  "open_window",
] as const;
/**
 * Writes "ws" where `ForwardProtocolValues` writes "websocket"; only "http" is the same in both.
 */
export const PortProtocolValues = ["http", "ws", "tcp", "unknown"] as const;
export const ShareKindValues = ["site", "file", "local_tunnel"] as const;
export const ShareScopeValues = ["self", "link", "public"] as const;
export const ShareStatusValues = ["active", "paused", "revoked", "expired", "taken_down"] as const;
export const UploadStatusValues = [
  "uploading",
  "processing",
  "importing",
  "imported",
  "rejected",
  "failed",
  "expired",
] as const;
export const RelayPurposeValues = ["desktop_view", "desktop_control", "site", "file"] as const;
export const PreviewRouteValues = ["relay", "direct"] as const;
/**
 * "auto" can be preferred but is not a route, while "relay" is a route that can't be asked for by
 * name.
 */
export const PreviewRoutePreferenceValues = ["auto", "direct"] as const;
export const RelayCloseReasonValues = [
  "taken_over",
  "control_ended",
  "traffic_exceeded",
  "epoch_changed",
  "stream_limit",
  "user_blocked",
  "grant_expired",
  "relay_disabled",
] as const;
