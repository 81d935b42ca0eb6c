export const ConnectorTypeValues = ["github", "gmail"] as const;
export const ConnectorGroupValues = ["code", "mail", "app"] as const;
export const ConnectorChannelValues = ["native", "mcp"] as const;
export const ConnectorConnectOptionValues = ["instance_url", "read_only", "project_ref"] as const;
export const ConnectorModeValues = ["token", "proxy"] as const;
export const ConnectorMcpAuthValues = ["oauth", "api_token"] as const;
export const ConnectorClientValues = ["web", "desktop"] as const;
export const GmailScopeTierValues = ["send_only", "read_send"] as const;
export const ConnectorAccessStatusValues = ["active", "reauth", "revoked"] as const;
export const ConnectorToolTierValues = ["read", "write", "destructive"] as const;
export const ConnectorAccessErrorReasonValues = [
  "revision_mismatch",
  "needs_reauth",
  "revoked",
  "tool_not_mutable",
  "tool_disabled",
] as const;
export const ConnectFinishStatusValues = ["connected", "error"] as const;
export const ConnectorConnectErrorReasonValues = [
  "access_denied",
  "denied",
  "missing_code",
  "invalid_code",
  "missing_refresh",
  "account_mismatch",
  "upstream_unavailable",
  "internal",
  "admin_consent_required",
] as const;
export const ConnectorMcpErrorReasonValues = [
  "approval_required",
  "tool_disabled",
  "needs_reauth",
  "mcp_session_expired",
  "too_large",
  "token_required",
  "token_rejected",
  "instance_url_invalid",
] as const;
export const ConnectorFileContentKindValues = ["text", "binary"] as const;
export const PullRequestStateValues = ["open", "merged", "closed"] as const;
export const SecretScopeValues = ["workspace", "project"] as const;
export const RevealCredentialPurposeValues = ["byok_list_models"] as const;
