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

/** A folder, empty for the project's root, or a file. */
type Place = { path: string; isFile: boolean };

const folderOf = (path: string): Place => ({
  path: path.split("/").slice(0, -1).join("/"),
  isFile: false,
});

function ProjectFiles({ sessionId, projectId, focus }: Props & { projectId: string }) {
  // A file's folder loads beneath it, so that closing the file shows it at once.
  const [places, setPlaces] = useState<readonly Place[]>(() =>
    focus ? [folderOf(focus), { path: focus, isFile: true }] : [{ path: "", isFile: false }],
  );
  /** How many of them nobody has opened here: from there, the phone's back button closes the panel. */
  const [given, setGiven] = useState(places.length);
  const leave = () => {
    const left = places.length - 1;
    setPlaces(left > 0 ? places.slice(0, left) : places.map(({ path }) => folderOf(path)));
    setGiven(Math.min(given, Math.max(1, left)));
  };
  useInnerBack(leave, places.length > given);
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
                  setPlaces([...places, { path, isFile: type !== "dir" }])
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
