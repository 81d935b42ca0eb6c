/**
 * Fixes the strings for importing sessions: source, file format, origin, progress and reasons for
 * failure. The source "claude_code_local" and the origin "claude_code" are different strings in
 * different lists, so neither can stand in for the other.
 */
export const SessionImportSourceValues = ["claude_code_local"] as const;
export const SessionImportFormatValues = ["claude_jsonl", "cshare"] as const;
export const SessionImportOriginValues = ["claude_code", "codex", "corvane"] as const;
export const SessionImportStatusValues = [
  "pending_upload",
  "processing",
  "succeeded",
  "failed",
] as const;
export const SessionImportErrorReasonValues = [
  "too_large",
  "cshare_corrupt",
  "unsupported_version",
  "unsupported_source",
  "unsupported_format",
  "size_mismatch",
  "sha256_mismatch",
  "already_imported",
  "not_uploaded",
  "project_not_on_cloud",
  "redact_failed",
  "interrupted",
  "busy",
] as const;
