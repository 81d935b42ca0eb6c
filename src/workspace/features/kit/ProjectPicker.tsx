/*
 * Lists the user's projects as rows and hands the pressed one to the parent. Until data is there,
 * the loading or error view takes the place of the list, and a user without projects is told where
 * to create one.
 */
import { useCall } from "@/common/load/useCall";
import { useFailureText } from "@/common/load/useLoad";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import type { Project } from "@/core/contract/project";
import { listedProjects } from "@/data/projects/projectList";
import { Group, Row, RowIcon, StateView } from "@/design";
import { useT } from "@/i18n/useT";
import { LoadView } from "./featureKit";

/** For a page that works on one project and was opened without. */
export function ProjectPicker({ onPick }: { onPick: (project: Project) => void }) {
  const { t } = useT();
  const load = useCall("project.ListProjects", {});
  // Whoever has none is sent elsewhere to make one.
  useReloadOnFocus(load.reload);
  const error = useFailureText(load);
  // The data decides, not the error: a list that is held stays on show even if there is an error
  // too.
  if (!load.data) return <LoadView error={error} reload={load.reload} />;
  const projects = listedProjects(load.data.projects ?? []);
  // Judged by what `listedProjects` returns, not by what the service sent.
  if (projects.length === 0) {
    return (
      <StateView
        state="empty"
        icon="folder"
        title={t("No projects yet")}
        empty={t("Create a project on desktop or web first.")}
      />
    );
  }
  return (
    <Group label={t("Choose a project")}>
      {projects.map((project) => (
        <Row
          key={project.project_id}
          icon={<RowIcon name="folder" />}
          title={project.name}
          onPress={() => onPick(project)}
        />
      ))}
    </Group>
  );
}
