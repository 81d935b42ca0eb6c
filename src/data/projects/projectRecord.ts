/** A project as the service tells of it, with what the client reads. */
export type Project = {
  project_id: string;
  name: string;
  state?: string;
  /** "assistant" for the one that the built-in assistant works in. */
  purpose?: string;
  pinned?: boolean;
  sources?: readonly ProjectSource[];
  /** "cloud" or "local". */
  run_location?: string;
  /** The device on which it lies, or from which it came. */
  local_device_id?: string;
  local_origin?: string;
  local_source_url?: string;
  local_display_name?: string;
  dir?: string;
  base_branch?: string;
  default_branch?: string;
};

export type ProjectSource = {
  kind: string;
  repo_full_name?: string;
  role?: string;
  ref?: string;
};
