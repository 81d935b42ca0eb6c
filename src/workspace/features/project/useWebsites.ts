import { useCall } from "@/common/load/useCall";
import type { ReplyOf } from "@/core/contract/calls";
import type { PreviewPort } from "@/core/contract/preview";

/** What of a project's ports a browser can show. Older services list all ports and their protocols. */
export function websitesOf({
  previews,
  ports = [],
}: ReplyOf<"preview.ListPorts">): readonly PreviewPort[] {
  return previews ?? ports.filter(({ protocol }) => protocol === "http" || protocol === "unknown");
}

/** The websites that run in a project; none if they can't be told. */
export function useWebsites(projectId: string) {
  const { data, loading } = useCall("preview.ListPorts", { project_id: projectId });
  return { websites: data ? websitesOf(data) : [], loading: loading && !data };
}
