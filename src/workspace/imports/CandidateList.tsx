import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { MINUTE, relativeTime, timeText } from "@/common/format/times";
import { useNow } from "@/common/format/useNow";
import type { ImportOrigin } from "@/core/contract/sessionImport";
import { harnessIcon } from "@/data/models/harnesses";
import { Button, CheckMark, Group, Row, RowIcon, StateView } from "@/design";
import { useT } from "@/i18n/useT";
import { checkState, groupByProject, type ImportCandidate, originLabel } from "./candidates";
import { ProjectHead } from "./ProjectHead";
import type { CandidateBrowser } from "./useCandidates";

type CandidateListProps = {
  browser: CandidateBrowser;
  origins?: readonly ImportOrigin[];
  loading: boolean;
};

/** The sessions that could be imported, by project. */
export function CandidateList({ browser, origins, loading }: CandidateListProps) {
  const translator = useT();
  const { t } = translator;
  const now = useNow(MINUTE);
  const [folded, setFolded] = useState<ReadonlySet<string>>(new Set());
  const { all, visible, selected, toggle } = browser;
  if (loading) return <StateView state="loading" />;
  if (all.length === 0) {
    return (
      <StateView
        state="empty"
        icon="terminal"
        title={t("No sessions to import here")}
        empty={t(
          "Sessions from Codex, Radiza Duze and other tools are listed in {brand} on the computer they ran on.",
        )}
      />
    );
  }
  if (visible.length === 0) {
    return (
      <View style={styles.noMatches}>
        <StateView state="empty" empty={t("No matches")} />
        <Button
          size="small"
          variant="secondary"
          title={t("Clear filters")}
          onPress={browser.clearFilters}
        />
      </View>
    );
  }

  const chosen = new Set(selected);
  const stateOf = (rows: readonly ImportCandidate[]) =>
    checkState(rows.filter(({ id }) => chosen.has(id)).length, rows.length);
  const idsOf = (rows: readonly ImportCandidate[]) => rows.map(({ id }) => id);
  const fold = (project: string) =>
    setFolded((held) => {
      const next = new Set(held);
      if (!next.delete(project)) next.add(project);
      return next;
    });
  return (
    <>
      <Group>
        <Row
          icon={<CheckMark state={stateOf(visible)} />}
          title={t("Select all results")}
          value={String(visible.length)}
          checked={stateOf(visible)}
          onPress={() => toggle(idsOf(visible))}
        />
      </Group>
      {groupByProject(visible).map(({ project, rows }) => (
        <Group key={project}>
          <ProjectHead
            project={project}
            count={rows.length}
            state={stateOf(rows)}
            unfolded={!folded.has(project)}
            onFold={() => fold(project)}
            onToggle={() => toggle(idsOf(rows))}
          />
          {folded.has(project)
            ? null
            : rows.map(({ id, title, source, updatedAt }) => {
                const state = chosen.has(id) ? "on" : "off";
                const ago = timeText(relativeTime(updatedAt, now), now, translator);
                return (
                  <Row
                    key={id}
                    icon={
                      <View style={styles.marks}>
                        <CheckMark state={state} />
                        <RowIcon name={harnessIcon(source)} />
                      </View>
                    }
                    iconSlot={MARKS_WIDTH}
                    title={title}
                    sub={[originLabel(source, origins), ago].filter(Boolean).join(" · ")}
                    checked={state}
                    onPress={() => toggle([id])}
                  />
                );
              })}
        </Group>
      ))}
    </>
  );
}

const MARKS_WIDTH = 60;

const styles = StyleSheet.create({
  noMatches: { alignItems: "center" },
  marks: { flexDirection: "row", alignItems: "center", gap: 12 },
});
