import { useEffect, useRef } from "react";
import { View } from "react-native";
import { useCall } from "@/common/load/useCall";
import { PageList } from "@/common/views/PageList";
import { useListBottom } from "@/common/views/useListBottom";
import type { ProjectFileEntry } from "@/core/contract/project";
import { useIsBeingMade } from "@/data/projects/useNewProjects";
import { Icon, StateView, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { chatErrorText } from "../../session/chatErrorText";
import { useTurnOccasion } from "../../session/useTurnOccasion";
import { MonoPath } from "../MonoPath";
import { PanelEmpty, PanelHeading, PanelItem, PanelNote, usePanelGutter } from "../panelParts";
import { FileRow } from "./FileRow";

type Props = {
  sessionId: string;
  projectId: string;
  /** Empty for the project's root. */
  folder: string;
  /** False while something that was opened from it shows. */
  onTop: boolean;
  onUp: () => void;
  onOpen: (entry: ProjectFileEntry) => void;
};

export function FolderView({ sessionId, projectId, folder, onTop, onUp, onOpen }: Props) {
  const translator = useT();
  const { t } = translator;
  const { color } = useTheme();
  const gutter = usePanelGutter();
  const paddingBottom = useListBottom(24);
  const isMaking = useIsBeingMade(projectId);
  const where = { project_id: projectId, session_id: sessionId, path: folder || undefined };
  const { data, error, loading, reload } = useCall(
    "project.ListFiles",
    isMaking ? undefined : where,
  );
  const occasion = useTurnOccasion(sessionId);
  const last = useRef({ onTop, occasion });
  useEffect(() => {
    const before = last.current;
    last.current = { onTop, occasion };
    // The agent may have gone on, here or while a file lay on top.
    if (onTop && (!before.onTop || before.occasion !== occasion)) void reload();
  }, [onTop, occasion, reload]);
  const missing =
    error === undefined || loading ? (
      <StateView state="loading" />
    ) : (
      <StateView state="error" icon error={chatErrorText(error, translator)} onRetry={reload} />
    );
  return (
    <PageList
      data={data?.entries ?? []}
      keyExtractor={({ path }) => path}
      nestedScrollEnabled
      contentContainerStyle={{ paddingBottom }}
      ListHeaderComponent={
        <>
          <PanelHeading>{t("Project files")}</PanelHeading>
          {folder === "" ? null : (
            <PanelItem
              label={`${t("Back")}, /${folder}`}
              leading={<Icon name="back" size={20} color={color.textSecondary} />}
              title={<MonoPath path={`/${folder}`} />}
              onPress={onUp}
            />
          )}
        </>
      }
      ListFooterComponent={
        data?.truncated ? (
          <View style={{ paddingHorizontal: gutter, paddingTop: 16 }}>
            <PanelNote>{t("Only the first entries are shown")}</PanelNote>
          </View>
        ) : null
      }
      ListEmptyComponent={data ? <PanelEmpty>{t("No files")}</PanelEmpty> : missing}
      renderItem={({ item }) => <FileRow entry={item} onOpen={onOpen} />}
    />
  );
}
