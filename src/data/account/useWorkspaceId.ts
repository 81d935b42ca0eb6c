import { type Load, useLoad } from "@/common/load/useLoad";
import type { ApiClient } from "@/core/api/apiClient";
import { signedInService } from "@/services/services";
import { useSignedInService } from "@/services/useServices";

/** Asks once for all screens of a user, and again after a failure. */
class WorkspaceId {
  private asked?: Promise<string>;

  constructor(private readonly api: ApiClient) {}

  get = (): Promise<string> => {
    this.asked ??= this.api.call("workspace.Get").then(
      (workspace) => workspace.workspace_id,
      (error) => {
        this.asked = undefined;
        throw error;
      },
    );
    return this.asked;
  };
}

const workspaceId = signedInService({ create: ({ api }) => new WorkspaceId(api) });

export function useWorkspaceId(): Omit<Load<string>, "set"> {
  const owner = useSignedInService(workspaceId);
  const load = useLoad(async () => ({ owner, id: await owner.get() }), [owner]);
  // Until the next user's id is there, a screen that stayed open must not act on the last user's.
  const data = load.data?.owner === owner ? load.data.id : undefined;
  return { data, error: load.error, loading: load.loading, reload: load.reload };
}
