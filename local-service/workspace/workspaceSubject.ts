/*
 * Holds a name and settings for each user's workspace, and answers reads and changes of them. A
 * change to admin access goes to the user's plan as well as to the settings, so both have to be
 * written together.
 */
import type { WorkspaceSettings } from "@/core/contract/workspace";
import { mara } from "../accounts/people";
import { defineOperations } from "../operation";
import { invalid, sentAs } from "../params";
import { PerUser } from "../perUser";
import { ServiceError } from "../serviceError";
import type { Subject } from "../subject";

class UserWorkspace {
  name: string | undefined;
  settings: WorkspaceSettings = {};

  /** Settings that aren't named stay as they are. */
  update(changed: WorkspaceSettings): void {
    // Makes a new object, so settings that an earlier answer holds don't change under it.
    this.settings = { ...this.settings, ...changed };
  }
}

const operations = defineOperations({
  "workspace.Get": ({ workspace }, { user_id, workspace_id }) => ({
    workspace_id,
    name: workspace.of(user_id).name,
    settings: workspace.of(user_id).settings,
  }),

  "workspace.UpdateSettings": ({ workspace, plan }, { user_id, workspace_id }, params) => {
    // Users reach only the workspace of their own context; any other id is answered as not found.
    if (params.workspace_id !== workspace_id) throw new ServiceError("NOT_FOUND");
    const { vm_admin_enabled } = sentAs<WorkspaceSettings>(params.settings);
    // The type given to `sentAs` is gone at run time, so the value is checked here. An absent
    // field changes nothing and still gets the settings back; `null` or a string is refused.
    if (typeof vm_admin_enabled === "boolean") {
      workspace.of(user_id).update({ vm_admin_enabled });
      plan.of(user_id).setAdminAccess(vm_admin_enabled);
    } else if (vm_admin_enabled !== undefined) throw invalid(params, "settings");
    return { workspace_id, settings: workspace.of(user_id).settings };
  },
});

export const workspaceSubject: Subject<{ workspace: PerUser<UserWorkspace> }> = {
  create: () => ({ workspace: new PerUser(() => new UserWorkspace()) }),
  operations,
  seed: {
    busy({ workspace }) {
      workspace.of(mara.user_id).name = "Seed library";
    },
  },
};
