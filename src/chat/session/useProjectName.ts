import { useLoadState } from "@/common/load/useLoadState";
import { useServices } from "@/services/useServices";

/** A project's name once it is known; asked for again whenever `occasion` changes. Failures are silent. */
export function useProjectName(projectId: string | undefined, occasion = 0): string | undefined {
  const { api } = useServices();
  const { data } = useLoadState(async () => {
    if (!projectId) return undefined;
    const params = { project_id: projectId };
    const { name } = await api.call("project.GetProject", params);
    return { projectId, name };
  }, [api, projectId, occasion]);
  return data?.projectId === projectId ? data?.name : undefined;
}
