import { PullToRefresh } from "@/common/gestures/PullToRefresh";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { LoadPage } from "@/common/views/LoadPage";
import { Lead } from "@/common/views/pageParts";
import { KindGlyph, MutedRow } from "@/common/views/rowParts";
import { Group, Screen } from "@/design";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { LIB_META, type LibKind, libraryItems } from "./libraryItems";
import { PluginRow } from "./PluginRow";
import { usePlugins } from "./usePlugins";

export const LIBRARY_NOTE = textKey(
  "Turned-on items are available in new sessions on the cloud computer. To add, turn on or remove items, use {brand} on your computer.",
);

/** What the cloud computer offers to new sessions, of one kind. */
export function LibraryView({ kind }: { kind: LibKind }) {
  const { t } = useT();
  const { data, error, reload } = usePlugins();
  useModalHeader();
  if (!data) return <LoadPage error={error} reload={reload} />;
  const { icon, empty } = LIB_META[kind];
  const items = libraryItems(data, kind);
  return (
    <Screen grouped refreshControl={<PullToRefresh onRefresh={reload} />}>
      <Lead top={12}>{t(LIBRARY_NOTE)}</Lead>
      <Group>
        {items.length === 0 ? <MutedRow title={t(empty)} /> : null}
        {items.map((item) => (
          <PluginRow key={item.plugin_id} plugin={item} icon={<KindGlyph name={icon} />} />
        ))}
      </Group>
    </Screen>
  );
}
