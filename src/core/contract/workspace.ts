import { type Entries, entry, once } from "./entry";

export type Workspace = { workspace_id: string; name?: string; settings?: WorkspaceSettings };

export type WorkspaceSettings = {
  /** The agent has admin rights on the cloud computer unless this is false. */
  vm_admin_enabled?: boolean;
};

export const workspaceCalls = {
  "workspace.Get": entry<{ params: { workspace_id?: string }; reply: Workspace }>("workspace_id"),
  "workspace.UpdateSettings": once<{
    /** Settings that aren't named stay as they are. */
    params: { settings: WorkspaceSettings };
    reply: Workspace;
  }>("workspace_id"),
} satisfies Entries;
