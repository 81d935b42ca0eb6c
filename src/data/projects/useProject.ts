import { useCall } from "@/common/load/useCall";

/** One project as the service has it now, whether or not the feed lists it. */
export function useProject(projectId: string | undefined) {
  return useCall("project.GetProject", projectId ? { project_id: projectId } : undefined);
}
