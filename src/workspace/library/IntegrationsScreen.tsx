import { useState } from "react";
import { PullToRefresh } from "@/common/gestures/PullToRefresh";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { LoadPage } from "@/common/views/LoadPage";
import { KindGlyph, MutedRow } from "@/common/views/rowParts";
import { Group, Icon, Inset, Screen, SearchField, SegmentedControl, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { LIBRARY_NOTE, LibraryView } from "./LibraryView";
import { LIB_KINDS, LIB_META, type LibKind, libKind, sharedItems } from "./libraryItems";
import { PluginRow } from "./PluginRow";
import { usePlugins } from "./usePlugins";

export function IntegrationsScreen({ route }: ScreenProps<"Integrations">) {
  const tab = route.params?.tab;
  return tab ? <LibraryView kind={libKind(tab)} /> : <SharedView />;
}

/** Everything that the cloud computer could offer, to look through and to search. */
function SharedView() {
  const { t } = useT();
  const { color } = useTheme();
  const { data, error, reload } = usePlugins();
  useModalHeader();
  const [kind, setKind] = useState<LibKind>("plugins");
  const [query, setQuery] = useState("");
  if (!data) return <LoadPage error={error} reload={reload} />;
  const choose = (chosen: LibKind) => {
    setKind(chosen);
    setQuery("");
  };
  const items = sharedItems(data, kind, query);
  return (
    <Screen
      grouped
      keyboardDismissMode="on-drag"
      refreshControl={<PullToRefresh onRefresh={reload} />}
    >
      <Inset top gap>
        <SegmentedControl
          label={t("Type")}
          items={LIB_KINDS.map((value) => ({ value, label: t(LIB_META[value].title) }))}
          value={kind}
          onChange={choose}
        />
        <SearchField
          value={query}
          onChangeText={setQuery}
          placeholder={t("Search by name")}
          icon={<Icon name="search" size={20} color={color.textTertiary} />}
          noMatches={items.length === 0}
        />
      </Inset>
      <Group footer={t(LIBRARY_NOTE)}>
        {items.length === 0 ? <MutedRow title={t("No matching items")} /> : null}
        {items.map((item) => (
          <PluginRow
            key={item.plugin_id}
            plugin={item}
            icon={<KindGlyph name={LIB_META[kind].icon} />}
          />
        ))}
      </Group>
    </Screen>
  );
}
