import { useLoadFor } from "@/common/load/useLoadFor";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import { isNotFound } from "@/core/api/errors";
import type { Environment } from "@/core/contract/lifecycle";
import type { Workspace } from "@/core/contract/workspace";
import { useServices } from "@/services/useServices";

export type Cloud = {
  workspace: Workspace;
  /** Null for somebody without a cloud computer. */
  env: Environment | null;
};

/** The workspace and its cloud computer, read again whenever the page comes back from another one. */
export function useCloud() {
  const { api } = useServices();
  const cloud = useLoadFor("cloud", async (): Promise<Cloud> => {
    const workspace = await api.call("workspace.Get");
    const { workspace_id } = workspace;
    const env = await api.call("lifecycle.GetEnvironment", { workspace_id }).catch((error) => {
      // Any other failure says nothing about whether there is one.
      if (isNotFound(error)) return null;
      throw error;
    });
    return { workspace, env };
  });
  useReloadOnFocus(() => void cloud.reload());
  return cloud;
}
