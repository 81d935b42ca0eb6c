import { useState } from "react";
import { useLoadFor } from "@/common/load/useLoadFor";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { PanelEmpty } from "../panelParts";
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

const folderOf = (path: string) => path.split("/").slice(0, -1).join("/");

function ProjectFiles({ sessionId, projectId, focus }: Props & { projectId: string }) {
  const { api } = useServices();
  const [folder, setFolder] = useState(focus ? folderOf(focus) : "");
  const [file, setFile] = useState(focus);
  const where = { project_id: projectId, session_id: sessionId };
  // Loaded beneath an open file too, so that closing it shows its folder at once.
  const listing = useLoadFor(JSON.stringify([projectId, sessionId, folder]), async () => {
    const { entries = [] } = await api.call("project.ListFiles", {
      ...where,
      path: folder || undefined,
    });
    return entries;
  });

  const closeFile = () => {
    setFile(undefined);
    if (listing.error !== undefined) void listing.reload();
  };
  if (file !== undefined) {
    return <FileView key={file} {...{ sessionId, projectId }} path={file} onClose={closeFile} />;
  }
  return (
    <FolderView
      folder={folder}
      listing={listing}
      onUp={() => setFolder(folderOf(folder))}
      onOpen={({ type, path }) => (type === "dir" ? setFolder(path) : setFile(path))}
    />
  );
}
