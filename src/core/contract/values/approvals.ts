export const ApprovalKindValues = [
  "permission",
  "question",
  "desktop_help",
  "secret_request",
  "sensitive_path",
] as const;
export const ApprovalStatusValues = ["pending", "answered", "expired"] as const;
export const ApprovalDecisionValues = ["allow", "deny", "answer"] as const;
export const ApprovalScopeValues = ["once", "session"] as const;
export const ApprovalAnswerErrorReasonValues = [
  "unknown_question",
  "too_many_answers",
  "not_an_option",
] as const;
export const ApprovalActionKindValues = [
  "gmail_send",
  "calendar_write",
  "outlook_send",
  "outlook_calendar_write",
  "onedrive_upload",
  "drive_upload",
  "connector_mcp_call",
  "send_file",
] as const;
export const CalendarWriteOpValues = ["create", "update", "delete"] as const;
export const SecretRequestSaveScopeValues = ["once", "project", "workspace"] as const;
