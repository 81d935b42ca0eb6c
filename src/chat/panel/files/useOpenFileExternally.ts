import { useOneAtATime } from "@/common/load/useOneAtATime";
import { showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { filePreviewError } from "./filePreview";

/** Opens a file of the project in the system's browser. */
export function useOpenFileExternally(projectId: string, path: string): () => void {
  const { api, platform } = useServices();
  const translator = useT();
  const { run } = useOneAtATime(() =>
    api.call("preview.OpenFile", { project_id: projectId, path }).then(
      ({ url }) => platform.openExternal(url),
      (error) => showToast(filePreviewError(error, translator)),
    ),
  );
  return run;
}
