import { type RefObject, useEffect, useEffectEvent, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useStore } from "zustand";
import { formatBytes } from "@/common/format/quantities";
import { useLoad } from "@/common/load/useLoad";
import { useInnerBack } from "@/common/navigation/useInnerBack";
import { MutedRow } from "@/common/views/rowParts";
import type { ProjectFileEntry } from "@/core/contract/project";
import { Group, Row, RowIcon, Spinner, showToast, useScrolledTo } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { MonoBlock, Stack } from "../kit/featureKit";
import { parentDir } from "../model/paths";
import { FileBrowser, type FileBrowserState } from "./fileBrowser";

type ProjectFilesProps = {
  projectId: string;
  /** Opens by itself. */
  start?: ProjectFileEntry;
};

/** One folder of a project after another, and the text that was opened last. */
export function ProjectFiles({ projectId, start }: ProjectFilesProps) {
  const { t, errText } = useT();
  const { api, platform } = useServices();
  const [browser] = useState(
    () => new FileBrowser({ api, openExternal: platform.openExternal }, projectId),
  );
  useEffect(() => () => browser.leave(), [browser]);
  const { folder, file, left } = useStore(browser.store);
  const isRoot = parentDir(folder) === null;
  const up = () => browser.up();
  useInnerBack(() => (file ? browser.closeFile() : up()), file !== undefined || !isRoot);
  const { data, error, reload } = useLoad(async () => {
    const where = { project_id: projectId, path: folder || undefined };
    return { folder, ...(await api.call("project.ListFiles", where)) };
  }, [api, projectId, folder]);
  const open = (entry: ProjectFileEntry) =>
    browser.open(entry).catch((failure) => showToast(errText(failure)));
  const begin = useEffectEvent(() => start && void open(start));
  // A text stands below the list, which would push it out of sight.
  const canBegin = start?.type === "dir" || data !== undefined;
  useEffect(() => {
    if (canBegin) begin();
  }, [canBegin]);

  // The last folder's entries stay until this one's have come, but not beside an error.
  const failed = error !== null && data?.folder !== folder;
  // The reader goes on at the top of a folder, or at the row of what was left.
  const moved = !isRoot || left !== undefined;
  const place = useScrolledTo(`${folder} ${left}`, moved && !file && data?.folder === folder);
  return (
    <>
      <View ref={left ? undefined : place} collapsable={false}>
        <Group label={folder || t("Files")}>
          {isRoot ? null : (
            <Row icon={<RowIcon name="back" />} title=".." chevron={false} onPress={up} />
          )}
          {failed ? (
            <Row title={error} tone="danger" wraps chevron={false} onPress={reload} />
          ) : (
            data?.entries?.map((entry) => (
              <FileRow
                key={entry.path}
                entry={entry}
                place={entry.path === left ? place : undefined}
                onPress={() => open(entry)}
              />
            ))
          )}
          {data || failed ? null : <MutedRow title={t("Loading…")} />}
          {data && !failed && !data.entries?.length ? <MutedRow title={t("No files yet")} /> : null}
          {data?.truncated && !failed ? (
            <MutedRow title={t("Only the first entries are shown")} />
          ) : null}
        </Group>
      </View>
      {file ? <OpenedFile file={file} /> : null}
    </>
  );
}

type FileRowProps = {
  entry: ProjectFileEntry;
  place?: RefObject<View | null>;
  onPress: () => void;
};

function FileRow({ entry, place, onPress }: FileRowProps) {
  const isFolder = entry.type === "dir";
  return (
    <View ref={place} collapsable={false}>
      <Row
        icon={<RowIcon name={isFolder ? "folder" : "doc"} />}
        title={entry.name}
        value={isFolder ? undefined : formatBytes(entry.size)}
        monoValue
        onPress={onPress}
      />
    </View>
  );
}

function OpenedFile({ file }: { file: NonNullable<FileBrowserState["file"]> }) {
  const place = useScrolledTo(file.path, file.text !== undefined);
  const content = `${file.path}\n\n${file.text}`;
  return (
    <View ref={place} collapsable={false}>
      <Stack>
        {file.text === undefined ? (
          <View style={styles.reading}>
            <Spinner />
          </View>
        ) : (
          <MonoBlock>{content}</MonoBlock>
        )}
      </Stack>
    </View>
  );
}

const styles = StyleSheet.create({ reading: { alignItems: "center" } });
