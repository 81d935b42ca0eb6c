import { FlatList } from "react-native";
import type { LoadState } from "@/common/load/useLoadState";
import { useListBottom } from "@/common/views/useListBottom";
import type { ProjectFileEntry } from "@/core/contract/project";
import { Icon, StateView, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { chatErrorText } from "../../session/chatErrorText";
import { MonoPath } from "../MonoPath";
import { PanelEmpty, PanelHeading, PanelItem } from "../panelParts";
import { FileRow } from "./FileRow";

type Props = {
  /** Empty for the project's root. */
  folder: string;
  listing: LoadState<readonly ProjectFileEntry[]>;
  onUp: () => void;
  onOpen: (entry: ProjectFileEntry) => void;
};

export function FolderView({ folder, listing, onUp, onOpen }: Props) {
  const translator = useT();
  const { t } = translator;
  const { color } = useTheme();
  const paddingBottom = useListBottom(24);
  const { data: entries, error, loading, reload } = listing;
  const rows = entries ?? [];
  const missing =
    error === undefined || loading ? (
      <StateView state="loading" />
    ) : (
      <StateView state="error" icon error={chatErrorText(error, translator)} onRetry={reload} />
    );
  return (
    <FlatList
      data={rows}
      keyExtractor={({ path }) => path}
      nestedScrollEnabled
      contentContainerStyle={{ paddingBottom }}
      ListHeaderComponent={
        <>
          <PanelHeading>{t("Project files")}</PanelHeading>
          {folder === "" ? null : (
            <PanelItem
              label={t("Back")}
              leading={<Icon name="back" size={20} color={color.textSecondary} />}
              title={<MonoPath path={`/${folder}`} />}
              onPress={onUp}
            />
          )}
        </>
      }
      ListEmptyComponent={entries ? <PanelEmpty>{t("No files")}</PanelEmpty> : missing}
      renderItem={({ item }) => <FileRow entry={item} onOpen={onOpen} />}
    />
  );
}
