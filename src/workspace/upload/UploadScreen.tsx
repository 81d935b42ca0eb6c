import { useCall } from "@/common/load/useCall";
import { useFailureText } from "@/common/load/useLoad";
import { usePoll } from "@/common/load/usePoll";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { useSheetOpened } from "@/common/navigation/useSheetOpened";
import { KeepAwake } from "@/common/views/KeepAwake";
import { SheetPage } from "@/common/views/SheetPage";
import { useProject } from "@/data/projects/useProject";
import { StateView } from "@/design";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import type { LocalUploadState } from "./localUpload";
import { PickView } from "./PickView";
import { UploadActions } from "./UploadActions";
import { UploadSteps } from "./UploadSteps";
import { type UploadPhase, uploadProgress, uploadSettled } from "./uploadPhase";
import { FOLDER_LIMITS, LIMITS, pickText, refusalText, uploadFailureText } from "./uploadTexts";
import { useAskedClose } from "./useAskedClose";
import { useLocalUpload } from "./useLocalUpload";

const POLL_MS = 2000;

const TITLES: Readonly<Record<UploadPhase["phase"], string>> = {
  run: textKey("Uploading"),
  done: textKey("Uploaded"),
  fail: textKey("Upload failed"),
  cancel: textKey("Upload canceled"),
};

/**
 * Uploads files from this device into a new project, or into the one that the route names. Once they
 * have arrived it follows the service's import of them. With an `uploadId` it does only that.
 */
export function UploadScreen({ route }: ScreenProps<"Upload">) {
  const { projectId, uploadId } = route.params ?? {};
  const translator = useT();
  const { t } = translator;
  const close = useCloseScreen();
  const opened = useSheetOpened();
  const local = useLocalUpload({ projectId, enabled: opened && !uploadId });
  useAskedClose(local);
  const watched = uploadId ?? local.result?.uploadId;
  const record = useCall("upload.Get", watched ? { upload_id: watched } : undefined);
  const upload = record.data;
  const error = useFailureText(record);
  const phase = upload ? uploadProgress(upload) : localPhase(local);
  usePoll(record.reload, POLL_MS, upload && !uploadSettled(phase) && !record.loading);
  const project = useProject(upload?.project_id ?? local.result?.projectId ?? projectId);

  if (!watched && local.stage === "pick") {
    return (
      <SheetPage title={t("Upload files")} onClose={close}>
        <PickView
          problem={pickText(local, translator)}
          onFiles={local.pick}
          onPhotos={local.pickPhotos}
        />
      </SheetPage>
    );
  }
  const title = t(TITLES[phase.phase]);
  if (!upload && (error || uploadId)) {
    return (
      <SheetPage title={title} onClose={close}>
        {error ? (
          <StateView state="error" icon error={error} onRetry={record.reload} />
        ) : (
          <StateView state="loading" />
        )}
      </SheetPage>
    );
  }
  const messages: Record<UploadPhase["phase"], () => string> = {
    run: () => t(uploadId ? FOLDER_LIMITS : LIMITS),
    done: () => t(uploadId ? FOLDER_LIMITS : LIMITS),
    cancel: () => t("Upload canceled. Nothing was imported."),
    fail: () =>
      upload ? refusalText(upload, translator) : uploadFailureText(local.error, translator),
  };
  return (
    <SheetPage title={title} onClose={close}>
      <UploadSteps
        phase={phase}
        name={project.data?.name || local.name || t("Project")}
        upload={upload}
        local={local}
        message={messages[phase.phase]()}
      />
      <UploadActions phase={phase} upload={upload} local={local} onClose={close} />
      {local.stage === "run" ? <KeepAwake key={local.progress?.sent} /> : null}
    </SheetPage>
  );
}

/** While this device packs and sends. What it has sent whole is the service's to check. */
function localPhase({ stage, progress }: LocalUploadState): UploadPhase {
  if (stage === "cancel") return { phase: "cancel", step: 1 };
  return { phase: stage === "fail" ? "fail" : "run", step: progress?.step ?? 0 };
}
