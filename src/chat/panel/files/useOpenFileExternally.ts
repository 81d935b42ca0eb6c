import { useOpenOutside } from "@/common/load/useOpenOutside";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { filePreviewError } from "./filePreview";

/** Opens a file of the project in the system's browser. */
export function useOpenFileExternally(projectId: string, path: string): () => void {
  const { api } = useServices();
  const translator = useT();
  return useOpenOutside(
    async () => (await api.call("preview.OpenFile", { project_id: projectId, path })).url,
    { failed: (error) => filePreviewError(error, translator) },
  ).run;
}
