import type { Project } from "@/core/contract/project";
import { showToast, usePrompt } from "@/design";
import { useT } from "@/i18n/useT";
import { useSignedInService } from "@/services/useServices";
import { useShellFeed } from "../feed/useShellFeed";
import { unsavedNames } from "../unsavedNames";
import { emptyProjectName, repoName } from "./projectFacts";

type NewProject = Pick<Project, "name" | "sources">;

export type FromRepo = (fullName: string, connectorRef: string) => ProjectInTheMaking;

/** Gives nothing when it failed; a toast has then said why. */
export type ProjectInTheMaking = Promise<Project | undefined>;

/** What the name of an empty project is for, to those that weren't saved. */
const NEW_PROJECT = "project";

/** Makes projects on the cloud computer, which every list then shows at once. `nodes` goes into the screen. */
export function useProjectCreate() {
  const { t, errText } = useT();
  const feed = useShellFeed();
  const unsaved = useSignedInService(unsavedNames);
  const [nodes, prompt] = usePrompt();

  const create = async ({ name, sources }: NewProject, success: string) => {
    const workspace_id = feed.store.getState().me?.workspace_id;
    if (!workspace_id) {
      showToast(t("Still loading your account. Try again in a moment."));
      return undefined;
    }
    try {
      const project = await feed.services.api.call("project.CreateProject", {
        workspace_id,
        name,
        sources,
        run_location: "cloud",
      });
      feed.putProject(project);
      showToast(success);
      return project;
    } catch (error) {
      showToast(errText(error));
      return undefined;
    }
  };

  const startEmpty = (onMaking?: (project: ProjectInTheMaking) => void) =>
    prompt({
      title: t("New empty project"),
      message: t("Created on the cloud computer with an empty Git repository."),
      value: unsaved.take(NEW_PROJECT),
      placeholder: "my-project",
      confirm: t("Create"),
      onSubmit: async (text) => {
        const name = emptyProjectName(text);
        if (!name) return;
        const project = create({ name }, `${t("Created on the cloud computer")} · ${name}`);
        onMaking?.(project);
        if (!(await project)) unsaved.put(NEW_PROJECT, text);
      },
    });

  const fromRepo: FromRepo = (repo_full_name, connector_ref) =>
    create(
      {
        name: repoName(repo_full_name),
        sources: [{ kind: "github", repo_full_name, connector_ref }],
      },
      `${t("Cloning to the cloud computer")} · ${repo_full_name}`,
    );

  return { nodes, startEmpty, fromRepo };
}
