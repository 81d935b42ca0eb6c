/**
 * Fixes the strings of the sync protocol: frame types, entries, changes and the two kinds of
 * refusal. "reject" and "error" are separate frame types, and each has its own list of codes
 * below.
 */
export const SyncFrameTypeValues = [
  "hello",
  "welcome",
  "manifest",
  "change",
  "need",
  "ack",
  "reject",
  "ping",
  "pong",
  "error",
  "caught_up",
] as const;
export const SyncEntryKindValues = ["file", "dir", "symlink"] as const;
export const SyncChangeOriginValues = ["device", "agent"] as const;
export const SyncChangeOpValues = ["put", "delete", "move"] as const;
/**
 * Only "rate_limited" is also in `SyncErrorCodeValues`, so that code needs its frame type to be
 * understood.
 */
export const SyncRejectCodeValues = [
  "conflict",
  "checksum",
  "too_large",
  "filtered",
  "path_invalid",
  "declined",
  "rate_limited",
] as const;
export const SyncErrorCodeValues = [
  "filter_mismatch",
  "cursor_expired",
  "protocol",
  "internal",
  "busy",
  "manifest_too_large",
  "project_too_large",
  "rate_limited",
] as const;
export const SyncLargeFileKindValues = ["model", "data", "video", "archive", "other"] as const;
