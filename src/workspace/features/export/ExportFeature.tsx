import { useEffect, useEffectEvent } from "react";
import { StyleSheet, View } from "react-native";
import { useStore } from "zustand";
import { formatBytes } from "@/common/format/quantities";
import { formatMoment, MINUTE } from "@/common/format/times";
import { useNow } from "@/common/format/useNow";
import { useOpenOutside } from "@/common/load/useOpenOutside";
import { usePoll } from "@/common/load/usePoll";
import type { ProjectExport } from "@/core/contract/project";
import { useProject } from "@/data/projects/useProject";
import { ProgressBar, Spinner, showToast } from "@/design";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { useSignedInService } from "@/services/useServices";
import type { ProjectFeatureProps } from "../featureProps";
import { ActionButton, InfoCard, Note, Stack } from "../kit/featureKit";
import { type ExportStage, exportProgress } from "../model/exports";
import { projectExports, stageOf } from "./projectExports";

const POLL_MS = 2000;

const TITLES: Readonly<Record<ExportStage, string>> = {
  confirm: textKey("Export {name}?"),
  packing: textKey("Packing…"),
  error: textKey("Packing failed"),
  expired: textKey("Download link expired"),
  ready: textKey("Export is ready"),
};

/** Packs a project into one file to download. The packing goes on when the page is left. */
export function ExportFeature({ state: projectId }: ProjectFeatureProps) {
  const translator = useT();
  const { t, tf, errText } = translator;
  const { data: project } = useProject(projectId);
  const run = useSignedInService(projectExports).of(projectId);
  const state = useStore(run.store);
  const { operationId, startedAt, record, starting, downloaded } = state;
  const now = useNow(MINUTE);
  const stage = stageOf(state, now);

  const tell = (failure: unknown) => showToast(errText(failure));
  const tellOfOpening = useEffectEvent(tell);
  useEffect(() => void run.open().catch((failure) => tellOfOpening(failure)), [run]);
  usePoll(
    () => void run.refresh().catch(tell),
    POLL_MS,
    stage === "packing" && operationId !== undefined,
  );
  const packed = [
    tf("Packed {time}", { time: formatMoment(startedAt, now, translator) }),
    ...(record?.size_bytes ? [formatBytes(record.size_bytes)] : []),
  ];
  const download = useOpenOutside(() => run.download());

  return (
    <Stack>
      <InfoCard
        icon="archive"
        iconSize={30}
        title={
          downloaded && stage === "ready"
            ? t("Download started")
            : stage === "confirm" && !project?.name
              ? t("Export project")
              : tf(TITLES[stage], { name: project?.name ?? "" })
        }
        body={t(
          "Exports the current project. .env files, secrets and dependency folders are left out.",
        )}
      >
        {stage === "packing" ? <Progress record={record} /> : null}
        {stage === "ready" ? (
          <>
            <Note inline>{packed.join(" · ")}</Note>
            <ActionButton variant="filled" title={t("Download ZIP")} onPress={download.run} />
          </>
        ) : null}
        {stage === "error" && record?.error ? (
          <Note inline tone="danger">
            {record.error}
          </Note>
        ) : null}
        {stage === "packing" ? null : (
          <ActionButton
            variant={stage === "ready" ? "secondary" : "filled"}
            title={stage === "confirm" ? t("Confirm export") : t("Pack again")}
            disabled={starting}
            onPress={() => void run.start().catch(tell)}
          />
        )}
      </InfoCard>
      {stage === "ready" ? (
        <Note inline>
          {t("The download link works for 15 minutes; the package is kept for 24 hours.")}
        </Note>
      ) : null}
    </Stack>
  );
}

function Progress({ record }: { record?: ProjectExport }) {
  const { t } = useT();
  const { key, fraction } = exportProgress(record ?? {});
  return (
    <>
      <View style={styles.progress}>
        {fraction === undefined ? <Spinner /> : <ProgressBar label={t(key)} value={fraction} />}
      </View>
      <Note inline>{t(key)}</Note>
    </>
  );
}

const styles = StyleSheet.create({
  // As high as the spinner, so that nothing jumps when the bar takes its place.
  progress: { flexDirection: "row", alignItems: "center", height: 20 },
});
