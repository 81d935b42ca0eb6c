import { canOpen } from "@/common/routeNames";
import { useNavigation } from "@/common/useNavigation";
import { projectKind } from "../projects/projectFacts";
import { projectRunning } from "../projects/projectList";
import type { Project } from "../projects/projectRecord";
import type { SessionItem } from "../sessions/sessionItems";
import { CardRail } from "./CardRail";
import { ProjectCard } from "./ProjectCard";
import { useCommitActivity } from "./useCommitActivity";

const SHOWN = 8;

const KIND_ICON = { github: "github", cloud: "client-cloud", local: "folder" } as const;

type ProjectRailProps = { projects: readonly Project[]; items: readonly SessionItem[] };

/** The first projects, each with what runs in it and how much was committed of late. */
export function ProjectRail({ projects, items }: ProjectRailProps) {
  const navigation = useNavigation();
  const shown = projects.slice(0, SHOWN);
  const activity = useCommitActivity(shown.map((project) => project.project_id));
  return (
    <CardRail>
      {shown.map((project) => {
        const { project_id: projectId, name } = project;
        return (
          <ProjectCard
            key={projectId}
            name={name}
            icon={KIND_ICON[projectKind(project)]}
            running={projectRunning(items, projectId)}
            activity={activity[projectId] ?? []}
            onPress={
              canOpen("Project") ? () => navigation.navigate("Project", { projectId }) : undefined
            }
          />
        );
      })}
    </CardRail>
  );
}
