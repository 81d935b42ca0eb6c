export const EnvironmentStateValues = [
  "provisioning",
  "running",
  "retained",
  "replacing",
  "deleted",
  "failed",
] as const;
export const ProvisionPhaseValues = ["creating_instance", "initializing"] as const;
export const HostingModeValues = ["per_user", "per_workspace"] as const;
export const LifecycleOperationKindValues = [
  "provision",
  "suspend",
  "resume",
  "destroy",
  "replace",
] as const;
export const DesktopStreamStateValues = [
  "unknown",
  "starting",
  "ready",
  "stopped",
  "failed",
] as const;
export const DesktopProtocolValues = ["kasmvnc"] as const;
export const DesktopModeValues = ["view", "control"] as const;
export const DesktopControllerKindValues = ["user", "agent", "none"] as const;
export const VmAdminStateValues = ["on", "off", "unsupported", "failed"] as const;
export const DiagnosticsStatusValues = ["pending", "uploaded", "failed", "expired"] as const;
export const EgressMachineOriginValues = ["background", "container", "unattributed"] as const;
export const EgressGuardStateValues = ["on", "off", "failed", "unsupported"] as const;
export const EgressPeriodPolicyValues = ["subscription", "calendar_month"] as const;
export const TailscaleMethodValues = ["login", "auth_key"] as const;
export const TailscaleStatusValues = [
  "not_connected",
  "installing",
  "connecting",
  "awaiting_login",
  "awaiting_approval",
  "connected",
  "reauth_required",
] as const;
export const TailscaleReauthReasonValues = ["rebuilt", "expired", "key_invalid"] as const;
export const TailscaleErrorValues = [
  "install_failed",
  "login_expired",
  "key_invalid",
  "connect_failed",
] as const;
export const TailscaleRunnerStateValues = [
  "stopped",
  "installing",
  "starting",
  "needs_login",
  "needs_approval",
  "running",
  "failed",
] as const;
export const TailscaleRunnerErrorValues = [
  "install_failed",
  "key_invalid",
  "login_expired",
  "up_failed",
] as const;
