/*
 * Picks the one thing to offer at the foot of an upload, going by its phase and by whose upload it
 * is. An upload record means that the upload is known from the service; without it, this device's
 * own handle does the cancelling, retrying and picking. The branches depend on their order:
 * finished first, then still under way, then ended without success.
 */
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useReplaceScreen } from "@/common/navigation/useReplaceScreen";
import type { UploadRecord } from "@/core/contract/upload";
import { Button, Caption, useMetrics } from "@/design";
import { useT } from "@/i18n/useT";
import { askToCancel } from "./askToCancel";
import { canCancelUpload, type UploadPhase, uploadSettled } from "./uploadPhase";
import type { useLocalUpload } from "./useLocalUpload";

type Props = {
  phase: UploadPhase;
  /** Absent while the upload is this device's business. */
  upload?: UploadRecord;
  local: ReturnType<typeof useLocalUpload>;
  onClose: () => void;
};

/** What can be done about an upload as it stands. */
export function UploadActions({ phase, upload, local, onClose }: Props) {
  const { pageX, gap } = useMetrics();
  const { bottom } = useSafeAreaInsets();
  const translator = useT();
  const { t } = translator;
  const replace = useReplaceScreen();

  async function cancel() {
    // The question comes first and may stay open for a while; nothing is cancelled unless it is
    // answered with yes.
    if (await askToCancel(translator)) local.cancel();
  }

  function content() {
    // The record is needed for the project id, so a finished phase alone isn't enough to open the
    // project.
    if (phase.phase === "done" && upload) {
      const { project_id: projectId } = upload;
      const open = () => replace("Project", { projectId });
      return <Button block title={t("Set up environment")} onPress={open} />;
    }
    if (!uploadSettled(phase)) {
      // Cancelling is offered in steps below 2 only; from step 2 on, the caption about the cloud's
      // work takes the button's place.
      if (canCancelUpload(upload) && phase.step < 2) {
        // Another device's upload can't be cancelled from here.
        if (upload) return null;
        // The button is disabled while the upload is ending, so that it isn't cancelled twice.
        const title = t("Cancel upload");
        return (
          <Button block variant="danger" title={title} disabled={local.ending} onPress={cancel} />
        );
      }
      return <Caption center>{t("Checking and importing on the cloud computer…")}</Caption>;
    }
    // This device can't repeat an upload that came with a record, so it offers closing and says
    // where to start again.
    if (upload) {
      return (
        <>
          <Button block variant="secondary" title={t("Close")} onPress={onClose} />
          <Caption center>
            {t("To try again, start the upload from the device that has the folder.")}
          </Caption>
        </>
      );
    }
    // A failure is retried with what was chosen before; any other end leads back to picking.
    if (phase.phase === "fail") return <Button block title={t("Retry")} onPress={local.retry} />;
    return <Button block variant="secondary" title={t("Start again")} onPress={local.pick} />;
  }

  return (
    <View
      style={[styles.foot, { gap, paddingHorizontal: pageX, paddingBottom: Math.max(bottom, 16) }]}
    >
      {content()}
    </View>
  );
}

const styles = StyleSheet.create({
  // As high as a button, so that a line of text in its place moves nothing.
  foot: { minHeight: 72, justifyContent: "center" },
});
