import { StyleSheet, View } from "react-native";
import { PullToRefresh } from "@/common/gestures/PullToRefresh";
import { useCall } from "@/common/load/useCall";
import { useLoadState } from "@/common/load/useLoadState";
import { useOneAtATime } from "@/common/load/useOneAtATime";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { KeepAwake } from "@/common/views/KeepAwake";
import { Lead } from "@/common/views/pageParts";
import { Group, Row, RowIcon, Screen, Spinner } from "@/design";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { CandidateFilters } from "./CandidateFilters";
import { CandidateList } from "./CandidateList";
import type { ImportCandidate } from "./candidates";
import type { ImportStage } from "./importPackage";
import { SelectionBar } from "./SelectionBar";
import { useCandidates } from "./useCandidates";
import { usePackageImport } from "./usePackageImport";

/** Agents leave no sessions on a phone: they are listed on the computer that they ran on. */
const noCandidates = async (): Promise<readonly ImportCandidate[]> => [];

export function ImportsScreen() {
  useModalHeader();
  return <ImportsPage loadCandidates={noCandidates} />;
}

const STAGE_TEXTS: Readonly<Record<ImportStage, string>> = {
  hashing: textKey("Reading file…"),
  uploading: textKey("Uploading…"),
  processing: textKey("Importing…"),
};

type ImportsPageProps = { loadCandidates: () => Promise<readonly ImportCandidate[]> };

/** Brings sessions into the workspace that were recorded elsewhere. */
export function ImportsPage({ loadCandidates }: ImportsPageProps) {
  const { t, tf } = useT();
  const loaded = useCall("session.ListImportOrigins", {});
  // Without an answer nothing is said of a quota, and nothing is held back for it.
  const origins = loaded.error === undefined ? loaded.data : undefined;
  const outOfQuota = origins !== undefined && (origins.remaining_today ?? 0) <= 0;
  const found = useLoadState(loadCandidates);
  const browser = useCandidates(found.data);
  const refresh = () => Promise.all([loaded.reload(), found.reload()]).then(() => {});
  const refreshing = useOneAtATime(refresh);
  const { stage, pick } = usePackageImport({
    dailyLimit: origins?.daily_limit,
    onEnd: () => void loaded.reload(),
  });

  return (
    <View style={styles.page}>
      {stage ? <KeepAwake /> : null}
      <Screen grouped refreshControl={<PullToRefresh onRefresh={refresh} />}>
        <Group>
          <Row
            icon={<RowIcon name="upload" />}
            title={t("Import from .cshare file")}
            sub={t(stage ? STAGE_TEXTS[stage] : "Pick a session package exported from {brand}.")}
            trailing={stage ? <Spinner /> : undefined}
            chevron={false}
            disabled={stage !== undefined || outOfQuota}
            onPress={() => void pick()}
          />
          <Row
            icon={<RowIcon name="refresh" />}
            title={t("Refresh sessions")}
            trailing={refreshing.underWay ? <Spinner /> : undefined}
            chevron={false}
            onPress={refreshing.run}
          />
        </Group>
        {outOfQuota ? (
          <Lead tone="warning" top={8}>
            {tf(
              counted(
                origins.daily_limit ?? 0,
                textKey("You’ve used the {n} import for today. Try again tomorrow."),
                textKey("You’ve used all {n} imports for today. Try again tomorrow."),
              ),
              {
                n: origins.daily_limit,
              },
            )}
          </Lead>
        ) : null}
        <CandidateFilters browser={browser} origins={origins?.origins} />
        <CandidateList
          browser={browser}
          origins={origins?.origins}
          loading={found.loading && !found.data}
        />
      </Screen>
      {browser.all.length > 0 ? <SelectionBar browser={browser} canImport={!outOfQuota} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
