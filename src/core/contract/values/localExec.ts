export const LocalExecFrameTypeValues = [
  "hello",
  "welcome",
  "request",
  "output",
  "result",
  "cancel",
  "ping",
  "pong",
  "error",
  "mcp_open",
  "mcp_opened",
  "mcp_message",
  "mcp_close",
  "mcp_error",
  "query",
  "request_state",
  "confirm",
  "confirm_answer",
  "confirm_resolved",
] as const;
export const LocalExecOpValues = [
  "exec",
  "read",
  "write",
  "edit",
  "glob",
  "grep",
  "bash_output",
  "kill_shell",
  "archive",
  "skill_index",
] as const;
export const LocalExecErrorCodeValues = [
  "path_denied",
  "denied",
  "not_found",
  "conflict",
  "too_large",
  "timeout",
  "interrupted",
  "cancelled",
  "helper_offline",
  "rate_limited",
  "protocol",
  "internal",
  "not_image",
] as const;
export const LocalExecReadAsValues = ["auto", "text", "image"] as const;
export const LocalExecContentEncodingValues = ["text", "base64"] as const;
export const LocalExecChannelRoleValues = ["exec", "mcp", "dispatch"] as const;
export const LocalExecMcpSourceValues = ["machine", "project", "shared"] as const;
export const LocalExecMcpCloseReasonValues = [
  "client_closed",
  "process_exited",
  "session_ended",
  "policy_changed",
  "protocol",
] as const;
export const McpBridgeErrorReasonValues = [
  "machine_offline",
  "helper_outdated",
  "exec_disabled",
  "item_unavailable",
  "secret_missing",
  "start_failed",
  "stream_closed",
  "too_large",
] as const;
export const LocalExecRequestStateKindValues = ["running", "done", "unknown"] as const;
export const ConnPipeKindValues = ["local_exec", "file_sync"] as const;
export const ConnPipeStateValues = ["open", "closed"] as const;
export const ConnPipeClosedByValues = ["client", "upstream", "gateway", "business"] as const;
