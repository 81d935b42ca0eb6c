import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useStore } from "zustand";
import { formatBytes } from "@/common/format/quantities";
import { useLoad } from "@/common/load/useLoad";
import { MutedRow } from "@/common/views/rowParts";
import type { ProjectFileEntry } from "@/core/contract/project";
import { Group, Row, RowIcon, Spinner, showToast, useInSight } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { MonoBlock, Stack } from "../kit/featureKit";
import { parentDir } from "../model/paths";
import { FileBrowser, type FileBrowserState } from "./fileBrowser";

/** One folder of a project after another, and the text that was opened last. */
export function ProjectFiles({ projectId }: { projectId: string }) {
  const { t, errText } = useT();
  const { api, platform } = useServices();
  const [browser] = useState(
    () => new FileBrowser({ api, openExternal: platform.openExternal }, projectId),
  );
  useEffect(() => () => browser.leave(), [browser]);
  const { folder, file } = useStore(browser.store);
  const parent = parentDir(folder);
  const { data, error, reload } = useLoad(async () => {
    const where = { project_id: projectId, path: folder || undefined };
    return { folder, ...(await api.call("project.ListFiles", where)) };
  }, [api, projectId, folder]);
  const open = (entry: ProjectFileEntry) =>
    browser.open(entry).catch((failure) => showToast(errText(failure)));

  // The last folder's entries stay until this one's have come, but not beside an error.
  const failed = error !== null && data?.folder !== folder;
  return (
    <>
      <Group label={folder || t("Files")}>
        {parent === null ? null : (
          <Row
            icon={<RowIcon name="back" />}
            title=".."
            chevron={false}
            onPress={() => browser.enter(parent)}
          />
        )}
        {failed ? (
          <Row title={error} tone="danger" wraps chevron={false} onPress={reload} />
        ) : (
          data?.entries?.map((entry) => (
            <FileRow key={entry.path} entry={entry} onPress={() => open(entry)} />
          ))
        )}
        {data || failed ? null : <MutedRow title={t("Loading…")} />}
        {data && !failed && !data.entries?.length ? <MutedRow title={t("No files yet")} /> : null}
        {data?.truncated && !failed ? (
          <MutedRow title={t("Only the first entries are shown")} />
        ) : null}
      </Group>
      {file ? <OpenedFile file={file} /> : null}
    </>
  );
}

function FileRow({ entry, onPress }: { entry: ProjectFileEntry; onPress: () => void }) {
  const isFolder = entry.type === "dir";
  return (
    <Row
      icon={<RowIcon name={isFolder ? "folder" : "doc"} />}
      title={entry.name}
      value={isFolder ? undefined : formatBytes(entry.size)}
      monoValue
      onPress={onPress}
    />
  );
}

function OpenedFile({ file }: { file: NonNullable<FileBrowserState["file"]> }) {
  const place = useInSight(file.path, file.text !== undefined);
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
