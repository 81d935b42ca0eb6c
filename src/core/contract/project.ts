import {
  type Empty,
  type Entries,
  entry,
  type Open,
  once,
  type Page,
  patient,
  repeatable,
  urgent,
} from "./entry";
import type { SystemProjectPurposeValues } from "./values/assistant";
import type {
  DiffRangeValues,
  LocalOriginValues,
  ProjectExportPhaseValues,
  ProjectFileTypeValues,
  ProjectStateValues,
  SourceKindValues,
  SourceRoleValues,
} from "./values/projects";
import type { OperationStatusValues } from "./values/resourcePlatform";

export type RunLocation = Open<["cloud", "local"]>;

export type Project = {
  project_id: string;
  name: string;
  state?: Open<typeof ProjectStateValues>;
  /** "assistant" for the one that the built-in assistant works in. */
  purpose?: Open<typeof SystemProjectPurposeValues>;
  pinned?: boolean;
  sources?: readonly ProjectSource[];
  run_location?: RunLocation;
  /** The device on which it lies, or from which it came. */
  local_device_id?: string;
  local_origin?: Open<typeof LocalOriginValues>;
  local_source_url?: string;
  local_display_name?: string;
  dir?: string;
  base_branch?: string;
  default_branch?: string;
};

/** Where a project's files come from. */
export type ProjectSource = {
  kind: Open<typeof SourceKindValues>;
  /** As "owner/name". */
  repo_full_name?: string;
  /** The grant through which the repository is reached. */
  connector_ref?: string;
  role?: Open<typeof SourceRoleValues>;
  ref?: string;
};

export type Commit = { sha: string; title: string; author_name?: string; authored_at: string };

/** A copy of a project on a machine. */
export type Replica = { machine_id: string };

/** One entry of a folder. `path` is relative to the project's root, with "/" between folders. */
export type ProjectFileEntry = {
  name: string;
  path: string;
  type: Open<typeof ProjectFileTypeValues>;
  /** In bytes. */
  size?: number;
};

/** A file that a session has changed. */
export type ChangedFile = {
  path: string;
  /** A unified diff; without lines for a binary file. */
  patch?: string;
  /** The sessions that have written the file since. */
  overwritten_by?: readonly string[];
};

/** A project on its way into a package, or the package. Times are in ISO 8601. */
export type ProjectExport = {
  status?: Open<typeof OperationStatusValues>;
  phase?: Open<typeof ProjectExportPhaseValues>;
  uploaded_bytes?: number;
  total_bytes?: number;
  /** Of the package. */
  size_bytes?: number;
  /** Works for a quarter of an hour; each reply brings a new one. */
  download_url?: string;
  archive_expires_at?: string;
  error?: string;
};

export const projectCalls = {
  "project.AttachSource": patient<{
    /** An upload that is complete; its files go to the folder `path`. */
    params: { source: { kind: "upload"; upload_id: string; path: string } };
    reply: Empty;
  }>(),
  "project.CreateProject": repeatable<{
    params: {
      workspace_id: string;
      name: string;
      run_location?: RunLocation;
      sources?: readonly ProjectSource[];
    };
    reply: Project;
  }>("project_id"),
  "project.DeleteProject": repeatable<{ params: Empty; reply: Empty }>(),
  /** Whoever asks again wants the project as it is by then, not the package that the lost reply was about. */
  "project.ExportProject": once<{ params: Empty; reply: { operation_id: string } }>("operation_id"),
  "project.GetProject": entry<{ params: Empty; reply: Project }>("project_id"),
  "project.GetProjectExport": entry<{ params: Empty; reply: ProjectExport }>(),
  "project.ListCommits": entry<{
    params: { page?: Page };
    reply: { commits?: readonly Commit[] };
  }>(),
  "project.ListFiles": entry<{
    /** Without a path it lists the root. */
    params: { session_id?: string; path?: string };
    reply: { entries?: readonly ProjectFileEntry[]; truncated?: boolean };
  }>(),
  "project.ListProjects": urgent(
    entry<{
      params: { workspace_id?: string; page?: Page };
      reply: { projects?: readonly Project[] };
    }>(),
  ),
  "project.ListReplicas": entry<{ params: Empty; reply: { replicas?: readonly Replica[] } }>(),
  "project.ReadFile": entry<{
    params: { session_id?: string; path: string; max_bytes?: number };
    /** An empty file has no content. */
    reply: { content_base64?: string; truncated?: boolean };
  }>(),
  "project.SessionDiff": entry<{
    params: { range?: Open<typeof DiffRangeValues> };
    reply: { files?: readonly ChangedFile[] };
  }>(),
} satisfies Entries;
