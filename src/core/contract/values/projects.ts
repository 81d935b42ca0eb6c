/**
 * Fixes the strings for projects: their state, sources, replicas, environment definitions, files
 * and exports. "published" occurs for the project, for its environment and for the environment
 * definition, so a check on that word must read the right field.
 */
export const ProjectStateValues = [
  "creating",
  "initializing",
  "fixing",
  "pending_publish",
  "published",
  "failed",
  "deleted",
] as const;
export const EnvStatusValues = ["pending", "running", "ready", "published", "failed"] as const;
export const SourceKindValues = ["github", "folder", "upload", "local_folder"] as const;
export const SourceStatusValues = ["cloning", "importing", "ready", "failed"] as const;
export const SourceRoleValues = ["primary", "extra"] as const;
export const CommitModeValues = ["pr", "push", "custom"] as const;
export const CommitAuthorValues = ["agent", "me"] as const;
export const ReplicaModeValues = ["cloud", "synced", "independent", "local_only"] as const;
export const ReplicaStateValues = ["ready", "initializing", "error", "removed"] as const;
export const ReplicaErrorReasonValues = [
  "dir_missing",
  "clone_failed",
  "auth_failed",
  "permission_denied",
  "not_git_repo",
  "disk_full",
  "other",
] as const;
/**
 * "undecidable" is a decision of its own, so this can't be reduced to delete or keep: a caller
 * that treats everything but "keep" as a deletion would also delete in the undecided case.
 */
export const ReconcileDecisionValues = [
  "delete",
  "keep",
  "undecidable",
  "remove_replica",
  "detach",
] as const;
/**
 * "github" and "folder" are source kinds as well, but "new" is not, so an origin can't be passed
 * on as a `SourceKindValues` entry unchecked.
 */
export const LocalOriginValues = ["new", "github", "folder"] as const;
export const CloudAttachStateValues = ["none", "attaching", "attached", "failed"] as const;
export const EnvDefinitionStatusValues = ["draft", "published"] as const;
export const EnvDefinitionWriterValues = ["user", "repair_session"] as const;
export const EnvDefinitionFieldValues = ["setup", "start"] as const;
export const RepairOutcomeValues = ["limit_reached", "completed", "failed"] as const;
export const DiffRangeValues = ["all", "last_turn"] as const;
export const ProjectFileTypeValues = ["file", "dir", "symlink"] as const;
export const ProjectCommitFileStatusValues = ["added", "modified", "deleted", "renamed"] as const;
export const ProjectTemplateValues = ["empty", "node_ts", "nextjs", "python"] as const;
/**
 * Has no phase for success or failure, so the end of an export can't be read from the phase.
 */
export const ProjectExportPhaseValues = ["queued", "packing", "uploading", "finalizing"] as const;
