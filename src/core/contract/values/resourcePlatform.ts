/**
 * Fixes the strings for the platform that runs environments: tenants, environments, operations,
 * events, executions and templates. Operations, executions and environments have separate sets of
 * states that share words such as "running", so a state has meaning only together with what it
 * belongs to.
 */
export const TenantStatusValues = ["active", "disabled"] as const;
export const OSFamilyValues = ["linux", "windows", "macos"] as const;
export const IsolationLevelValues = ["dedicated_vm"] as const;
export const RPEnvironmentStateValues = [
  "pending",
  "provisioning",
  "running",
  "retained",
  "provision_failed",
  "destroying",
  "destroyed",
] as const;
/**
 * The four "workset_" entries and "subscription_login" are also in `GuestCommandKindValues`,
 * spelled alike; a rename in one list has to be made in the other to keep them equal.
 */
export const OperationKindValues = [
  "create_environment",
  "acquire_lease",
  "suspend",
  "resume",
  "replace",
  "destroy",
  "execution",
  "register_tenant",
  "disable_tenant",
  "workset_import",
  "workset_export",
  "workset_pack",
  "workset_upload",
  "subscription_login",
  "orphan_cleanup",
  "template_validation",
] as const;
export const OperationStatusValues = [
  "accepted",
  "running",
  "succeeded",
  "failed",
  "cancelled",
] as const;
export const EventCategoryValues = [
  "environment_ready",
  "environment_planned_offline",
  "environment_lost",
  "environment_destroyed",
] as const;
export const RPEventTypeValues = [
  "instance_lost",
  "evicted",
  "force_detached",
  "lease_expiring",
  "planned_maintenance",
  "operation_done",
  "forward_usage",
  "egress_usage",
] as const;
export const EgressUsageSourceValues = ["cloud_metric"] as const;
/**
 * Four of the seven environment states. "pending", "provisioning" and "destroying" are left out,
 * so an `RPEnvironmentStateValues` entry must be narrowed before it can be used as a result.
 */
export const ResultStateValues = ["running", "retained", "destroyed", "provision_failed"] as const;
export const StdinModeValues = ["none", "pipe", "pty"] as const;
export const OutputModeValues = ["discard", "buffered", "stream"] as const;
/**
 * An execution that ends by itself is "exited", not "succeeded" as for an operation. "cancelling"
 * and "cancelled" are distinct, so a requested cancellation can be told from a finished one.
 */
export const ExecutionStateValues = [
  "starting",
  "running",
  "exited",
  "cancelling",
  "cancelled",
  "failed",
] as const;
export const StreamNameValues = ["stdout", "stderr"] as const;
/**
 * "unknown" keeps the case apart in which neither acceptance nor writing can be claimed.
 */
export const DeliveryStateValues = ["accepted", "written", "unknown"] as const;
export const ForwardProtocolValues = ["http", "websocket"] as const;
export const RPTemplateStateValues = ["available", "pending", "failed", "deregistered"] as const;
export const TemplatePublishStatusValues = ["unpublished", "published", "disabled"] as const;
export const ReadyConditionValues = ["runner_registered"] as const;
export const ProviderMetadataBlockModeValues = ["imds_disabled", "no_identity"] as const;
export const RunnerPolicyScopeValues = ["channel", "environment"] as const;
export const OpsInotifyLevelValues = ["ok", "warn", "critical", "unknown"] as const;
