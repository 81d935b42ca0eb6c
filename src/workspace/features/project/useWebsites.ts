import { useCall } from "@/common/load/useCall";
import { useFailureText } from "@/common/load/useLoad";
import { useReconnected } from "@/common/load/useReconnected";
import { useUserEvent } from "@/common/load/useUserEvent";
import type { ReplyOf } from "@/core/contract/calls";
import { fieldsOf } from "@/core/contract/outsideData";
import type { PreviewPort } from "@/core/contract/preview";

/** What of a project's ports a browser can show. Older services list all ports and their protocols. */
export function websitesOf({
  previews,
  ports = [],
}: ReplyOf<"preview.ListPorts">): readonly PreviewPort[] {
  return previews ?? ports.filter(({ protocol }) => protocol === "http" || protocol === "unknown");
}

/** The websites that run in a project, also when one comes or goes. */
export function useWebsites(projectId: string) {
  const load = useCall("preview.ListPorts", { project_id: projectId });
  const { data, loading, reload } = load;
  const failure = useFailureText(load);
  useUserEvent(["preview.ports_changed"], ({ payload }) => {
    if (fieldsOf(payload).project_id === projectId) void reload();
  });
  useReconnected(reload);
  return {
    websites: data ? websitesOf(data) : [],
    loading: loading && !data,
    /** Why it isn't known whether there are any. */
    error: data ? null : failure,
    reload,
  };
}
