import { showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { filePreviewError } from "./filePreview";

/** Opens a file of the project in the system's browser. */
export function useOpenFileExternally(projectId: string, path: string): () => Promise<void> {
  const { api, platform } = useServices();
  const translator = useT();
  return async () => {
    try {
      const { url } = await api.call("preview.OpenFile", { project_id: projectId, path });
      platform.openExternal(url);
    } catch (error) {
      showToast(filePreviewError(error, translator));
    }
  };
}
