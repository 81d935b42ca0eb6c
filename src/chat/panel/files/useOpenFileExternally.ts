import { useAction } from "@/common/load/useAction";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { filePreviewError } from "./filePreview";

/** Opens a file of the project in the system's browser. */
export function useOpenFileExternally(projectId: string, path: string): () => void {
  const { api, platform } = useServices();
  const translator = useT();
  const { run } = useAction(
    async () => {
      const { url } = await api.call("preview.OpenFile", { project_id: projectId, path });
      platform.openExternal(url);
    },
    { failed: (error) => filePreviewError(error, translator) },
  );
  return run;
}
