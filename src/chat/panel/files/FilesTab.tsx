import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useInnerBack } from "@/common/navigation/useInnerBack";
import { useT } from "@/i18n/useT";
import { PanelEmpty } from "../panelParts";
import { TabPage } from "../TabPage";
import { FileView } from "./FileView";
import { FolderView } from "./FolderView";

type Props = {
  sessionId: string;
  /** Absent for a chat without a project. */
  projectId?: string;
  /** The file to open at first, relative to the project. */
  focus?: string;
};

export function FilesTab({ sessionId, projectId, focus }: Props) {
  const { t } = useT();
  if (projectId === undefined) {
    return <PanelEmpty>{t("Standalone chats have no project files.")}</PanelEmpty>;
  }
  return <ProjectFiles sessionId={sessionId} projectId={projectId} focus={focus} />;
}

type Place = {
  /** Of a folder, empty for the project's root, or of a file. */
  path: string;
  isFile: boolean;
  /** Somebody has opened it from the place before, to which the phone's back button leads. */
  opened?: boolean;
};

const folderOf = (path: string): Place => ({
  path: path.split("/").slice(0, -1).join("/"),
  isFile: false,
});

function ProjectFiles({ sessionId, projectId, focus }: Props & { projectId: string }) {
  // A file's folder loads beneath it, so that closing the file shows it at once.
  const [places, setPlaces] = useState<readonly Place[]>(() =>
    focus ? [folderOf(focus), { path: focus, isFile: true }] : [{ path: "", isFile: false }],
  );
  const leave = () =>
    setPlaces(places.length > 1 ? places.slice(0, -1) : places.map(({ path }) => folderOf(path)));
  useInnerBack(leave, places.at(-1)?.opened === true);
  return (
    <View style={styles.fill}>
      {places.map(({ path, isFile }, at) => {
        const onTop = at === places.length - 1;
        return (
          <TabPage key={path} onTop={onTop}>
            {isFile ? (
              <FileView {...{ sessionId, projectId, path }} onClose={leave} />
            ) : (
              <FolderView
                {...{ sessionId, projectId, onTop }}
                folder={path}
                onUp={leave}
                onOpen={({ type, path }) =>
                  setPlaces([...places, { path, isFile: type !== "dir", opened: true }])
                }
              />
            )}
          </TabPage>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
