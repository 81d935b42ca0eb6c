import { useState } from "react";
import { Platform, StyleSheet, Text, View } from "react-native";
import { decodeBase64Utf8 } from "@/common/format/base64";
import { useLoadFor } from "@/common/load/useLoadFor";
import { useReloadOnChange } from "@/common/load/useReloadOnChange";
import { LongList } from "@/common/views/LongList";
import { useListBottom } from "@/common/views/useListBottom";
import { useSheetBg } from "@/common/views/useSheetBg";
import { Icon, leftOut, StateView, textPieces, useTheme, useThemeSettings } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { chatErrorText } from "../../session/chatErrorText";
import { useTurnOccasion } from "../../session/useTurnOccasion";
import { MonoPath } from "../MonoPath";
import {
  LogBlock,
  PanelEmpty,
  PanelItem,
  PanelNote,
  PanelTextButton,
  usePanelGutter,
} from "../panelParts";
import { TabPage } from "../TabPage";
import { FileWebPreview } from "./FileWebPreview";
import { filePreviewKind, initialFileView } from "./filePreview";
import { useOpenFileExternally } from "./useOpenFileExternally";

/** The app draws with the looks of one system on all, and previews as that one does. */
const PLATFORM = "android";
const MOST_BYTES = 262_144;
/** A browser holds the whole text, so that its own search finds all of it and all can be marked. */
const HOLDS_ALL = Platform.OS === "web";
const HUNDRED_LINES = /(?:[^\n]*\n){1,100}|[^\n]+$/g;

type Props = { sessionId: string; projectId: string; path: string; onClose: () => void };

export function FileView({ sessionId, projectId, path, onClose }: Props) {
  const { t } = useT();
  const { color } = useTheme();
  const { api } = useServices();
  const gutter = usePanelGutter();
  const sheetBg = useSheetBg();
  const openExternally = useOpenFileExternally(projectId, path);
  const kind = filePreviewKind(path, PLATFORM);
  const [view, setView] = useState(initialFileView(path, PLATFORM));
  // A picture is never read as text, and a page that was read stays so while its preview shows.
  const [wantsText, setWantsText] = useState(view === "source");
  const text = useLoadFor(wantsText ? path : undefined, async () => {
    const where = { project_id: projectId, session_id: sessionId };
    const file = await api.call("project.ReadFile", { ...where, path, max_bytes: MOST_BYTES });
    return { text: decodeBase64Utf8(file.content_base64), truncated: file.truncated };
  });
  useReloadOnChange(text, useTurnOccasion(sessionId));

  const showSource = () => {
    setView("source");
    setWantsText(true);
    if (text.error !== undefined) void text.reload();
  };
  return (
    <View style={styles.fill}>
      <PanelItem
        label={`${t("Back")}, ${path}`}
        leading={<Icon name="back" size={20} color={color.textSecondary} />}
        title={<MonoPath path={path} />}
        onPress={onClose}
      />
      {kind ? (
        <View style={[styles.actions, { paddingHorizontal: gutter }]}>
          {kind === "markup" && view === "source" ? (
            <PanelTextButton icon="eye" label={t("Preview")} onPress={() => setView("preview")} />
          ) : null}
          {kind === "markup" && view === "preview" ? (
            <PanelTextButton icon="code" label={t("View source")} onPress={showSource} />
          ) : null}
          {view === "preview" ? (
            <PanelTextButton icon="openExt" label={t("Open in browser")} onPress={openExternally} />
          ) : null}
        </View>
      ) : null}
      <View style={styles.fill}>
        {wantsText ? (
          <TabPage onTop={view === "source"}>
            <FileText load={text} />
          </TabPage>
        ) : null}
        {view === "preview" ? (
          <FileWebPreview
            {...{ projectId, path }}
            background={kind === "markup" ? undefined : sheetBg}
          />
        ) : null}
      </View>
    </View>
  );
}

type FileTextProps = {
  load: { data?: { text: string; truncated?: boolean }; error?: unknown; loading: boolean };
};

function FileText({ load: { data, error, loading } }: FileTextProps) {
  const translator = useT();
  const { type } = useTheme();
  const { fontScale } = useThemeSettings();
  const paddingHorizontal = usePanelGutter();
  const paddingBottom = useListBottom(24);
  if (!data) {
    if (error === undefined || loading) return <StateView state="loading" />;
    return <StateView state="error" icon error={chatErrorText(error, translator)} />;
  }
  if (data.text === "") return <PanelEmpty>{translator.t("The file is empty")}</PanelEmpty>;
  const pieces = HOLDS_ALL
    ? (data.text.match(HUNDRED_LINES) ?? [])
    : textPieces(data.text, fontScale);
  return (
    <LongList
      data={pieces}
      keyExtractor={(_piece, at) => String(at)}
      nestedScrollEnabled
      // Nothing in it takes the focus, and without that the keyboard can't scroll it.
      tabIndex={0}
      // A piece is higher than most screens.
      initialNumToRender={HOLDS_ALL ? pieces.length : 2}
      maxToRenderPerBatch={2}
      windowSize={5}
      contentContainerStyle={{ paddingTop: 12, paddingHorizontal, paddingBottom }}
      renderItem={({ item: piece, index }) => (
        <LogBlock begins={index === 0} ends={index === pieces.length - 1}>
          <Text selectable style={[type.code, index < pieces.length - 2 && styles.early]}>
            {piece}
          </Text>
        </LogBlock>
      )}
      ListFooterComponent={
        data.truncated ? (
          <View style={styles.note}>
            <PanelNote>{translator.t("Showing the first 256 KB.")}</PanelNote>
          </View>
        ) : null
      }
    />
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  actions: { flexDirection: "row", flexWrap: "wrap", gap: 24 },
  note: { paddingTop: 8 },
  // Only the last screen has its true height from the beginning, so that the key "End" leads there.
  early: leftOut(2000),
});
