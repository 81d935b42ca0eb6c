import { useFailureText } from "@/common/load/useLoad";
import type { ReplyOf } from "@/core/contract/calls";
import type { PreviewPort } from "@/core/contract/preview";
import { useProjectPorts } from "@/data/projects/useProjectPorts";

/** What of a project's ports a browser can show. Older services list all ports and their protocols. */
export function websitesOf({
  previews,
  ports = [],
}: ReplyOf<"preview.ListPorts">): readonly PreviewPort[] {
  return previews ?? ports.filter(({ protocol }) => protocol === "http" || protocol === "unknown");
}

/** The websites that run in a project, also when one comes or goes. */
export function useWebsites(projectId: string) {
  const load = useProjectPorts(projectId);
  const { data, loading, reload } = load;
  const failure = useFailureText(load);
  return {
    websites: data ? websitesOf(data) : [],
    loading: loading && !data,
    /** Why it isn't known whether there are any. */
    error: data ? null : failure,
    reload,
  };
}
