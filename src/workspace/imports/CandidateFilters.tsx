import { useState } from "react";
import { View } from "react-native";
import { SheetSearch } from "@/common/views/SheetSearch";
import type { ImportOrigin } from "@/core/contract/sessionImport";
import {
  CheckMark,
  ContextMenu,
  Group,
  Icon,
  Row,
  SelectRow,
  useMetrics,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import {
  eligible,
  HIDDEN_KINDS,
  hiddenCount,
  kindCounts,
  originLabel,
  SHOWABLE_KINDS,
  sourceCounts,
} from "./candidates";
import type { CandidateBrowser } from "./useCandidates";

type CandidateFiltersProps = { browser: CandidateBrowser; origins?: readonly ImportOrigin[] };

/** Which of the sessions that could be imported are listed. */
export function CandidateFilters({ browser, origins = [] }: CandidateFiltersProps) {
  const { t } = useT();
  const { color } = useTheme();
  const { gap } = useMetrics();
  const [choosesSource, setChoosesSource] = useState(false);
  const [showsHidden, setShowsHidden] = useState(false);
  const { all, filter } = browser;
  const counts = sourceCounts(all);
  const kinds = kindCounts(all);
  const sources = new Set([...origins.map(({ source }) => source), ...counts.keys()]);
  const entry = (source: string) =>
    source === "all"
      ? `${t("All sources")} · ${all.filter(eligible).length}`
      : `${originLabel(source, origins)} · ${counts.get(source) ?? 0}`;

  return (
    <>
      <Group>
        <SelectRow
          label={t("Session source")}
          value={entry(filter.source)}
          onPress={() => setChoosesSource(true)}
        />
        <Row
          title={t("Hidden sessions")}
          value={String(hiddenCount(all, filter.shownKinds))}
          monoValue
          trailing={
            <Icon name={showsHidden ? "up" : "down"} size={16} color={color.textTertiary} />
          }
          onPress={() => setShowsHidden(!showsHidden)}
        />
      </Group>
      <View style={{ marginTop: gap }}>
        <SheetSearch
          value={filter.query}
          onChangeText={browser.search}
          placeholder={t("Search sessions or folders")}
          noMatches={browser.visible.length === 0}
        />
      </View>
      {showsHidden ? (
        <Group>
          {HIDDEN_KINDS.map(({ kind, text }) => {
            const state = filter.shownKinds.includes(kind) ? "on" : "off";
            const isShowable = SHOWABLE_KINDS.includes(kind);
            return (
              <Row
                key={kind}
                icon={isShowable ? <CheckMark state={state} /> : <View />}
                title={t(text)}
                wraps
                value={String(kinds[kind])}
                monoValue
                checked={isShowable ? state : undefined}
                disabled={!isShowable || kinds[kind] === 0}
                onPress={isShowable ? () => browser.toggleKind(kind) : undefined}
              />
            );
          })}
        </Group>
      ) : null}
      <ContextMenu
        visible={choosesSource}
        title={t("Session source")}
        onClose={() => setChoosesSource(false)}
        items={["all", ...sources].map((source) => ({
          label: entry(source),
          selected: source === filter.source,
          onPress: () => browser.chooseSource(source),
        }))}
      />
    </>
  );
}
